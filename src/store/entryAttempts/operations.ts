import { getErrorMessage } from '@/lib/errors';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { attemptsCountSelector } from '../selectors/entryAttempts';
import type { StoreOperation } from '../state';
import { setEntryAttemptActionCreator } from './actions';
import { createLockout, getLockoutTimeFromEnteredAttempts, getLockoutTimeLeft } from './lockOut';
import { saveEntryAttempts } from './savedAttempts';
import { DEFAULT_ENTRY_ATTEMPTS, type EntryAttemptsState } from './state';

/** Returns false if the attempts could not be saved. */
const setAttempts =
  (attempts: EntryAttemptsState): StoreOperation<Promise<boolean>> =>
  async (dispatch) => {
    dispatch(setEntryAttemptActionCreator(attempts));
    try {
      await saveEntryAttempts(attempts);
      return true;
    } catch (error) {
      debug.error('The count of wrong PINs was not saved', getErrorMessage(error));
      return false;
    }
  };

/** Like `setAttempts`, but also tells the user that the storage is full. */
const requireSavedAttempts =
  (attempts: EntryAttemptsState): StoreOperation<Promise<boolean>> =>
  async (dispatch) => {
    const isSaved = await dispatch(setAttempts(attempts));
    if (!isSaved) toast.error(translate('errors.pinNotChecked'));
    return isSaved;
  };

/**
 * Prepares the count of wrong PINs for a new PIN. Returns false if the storage is full. Then no key may be stored:
 * Android's key store would report success, keep the key only in memory, and lose it when the app is closed.
 */
export const startAttempts = () => requireSavedAttempts(DEFAULT_ENTRY_ATTEMPTS);

/**
 * Checks a PIN. Before the check the PIN is counted as a wrong one, and the count is saved: otherwise an
 * attempt would not count if the app is closed or the storage fails. If the result is "unchecked", the user
 * has already been told why.
 */
export const tryPin =
  (pin: string): StoreOperation<Promise<'right' | 'wrong' | 'unchecked'>> =>
  async (dispatch, getState) => {
    const before = getState().entryAttempts;
    const count = attemptsCountSelector(getState()) + 1;
    const lockout = createLockout(getLockoutTimeFromEnteredAttempts(count), count);
    let isRight: boolean | undefined;
    if (await dispatch(requireSavedAttempts(lockout))) {
      // The key store reports its failures to the user itself.
      isRight = await keychainAccessService.isRightPin(pin).catch(() => undefined);
    }
    if (isRight === false) return 'wrong';

    await dispatch(setAttempts(isRight ? DEFAULT_ENTRY_ATTEMPTS : before));
    return isRight ? 'right' : 'unchecked';
  };

/**
 * Continues a lockout that began before the phone was switched off. It is stored again, because the
 * clock of `steadyUnlockingTime` has restarted.
 */
export const resumeLockout = (): StoreOperation<void> => (dispatch, getState) => {
  const { entryAttempts } = getState();
  const left = getLockoutTimeLeft(entryAttempts);
  if (left > 0) void dispatch(setAttempts(createLockout(left, entryAttempts.attemptsCount)));
};
