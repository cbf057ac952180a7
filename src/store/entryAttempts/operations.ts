import { getErrorMessage } from '@/lib/errors';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import type { Persistor } from '../persistence';
import { attemptsCountSelector } from '../selectors/entryAttempts';
import type { StoreOperation } from '../state';
import { resetEntryAttemptActionCreator, setEntryAttemptActionCreator } from './actions';
import { createLockout, getLockoutTimeFromEnteredAttempts, getLockoutTimeLeft } from './lockOut';

const countWrongPin = (): StoreOperation<void> => (dispatch, getState) => {
  const count = attemptsCountSelector(getState()) + 1;
  const durationMs = getLockoutTimeFromEnteredAttempts(count);
  dispatch(setEntryAttemptActionCreator(createLockout(durationMs, count)));
};

/**
 * Checks a PIN. Before the check the PIN is counted as a wrong one, and the count is saved: otherwise an
 * attempt would not count if the app is closed or the storage is full. If the result is "unchecked", the
 * user has already been told why.
 */
export const tryPin =
  (pin: string, { flush }: Persistor): StoreOperation<Promise<'right' | 'wrong' | 'unchecked'>> =>
  async (dispatch, getState) => {
    const before = getState().entryAttempts;
    const save = () =>
      flush().then(
        () => true,
        (error) => void debug.error('The count of PINs was not saved', getErrorMessage(error)),
      );

    dispatch(countWrongPin());
    const isCounted = await save();
    if (!isCounted) toast.error(translate('errors.pinNotChecked'));
    // The key store reports its failures to the user itself.
    const isRight = isCounted && (await keychainAccessService.isRightPin(pin).catch(() => {}));
    if (isRight === false) return 'wrong';

    dispatch(isRight ? resetEntryAttemptActionCreator() : setEntryAttemptActionCreator(before));
    await save();
    return isRight ? 'right' : 'unchecked';
  };

/**
 * Continues a lockout that began before the phone was switched off. It is stored again, because the
 * clock of `steadyUnlockingTime` has restarted.
 */
export const resumeLockout = (): StoreOperation<void> => (dispatch, getState) => {
  const { entryAttempts } = getState();
  const left = getLockoutTimeLeft(entryAttempts);
  if (left > 0)
    dispatch(setEntryAttemptActionCreator(createLockout(left, entryAttempts.attemptsCount)));
};
