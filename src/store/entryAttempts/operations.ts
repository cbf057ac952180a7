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
 * Tests a PIN. It is counted as a wrong one, and that count is saved, before the test: so neither
 * closing the app nor a full storage gives a free try. With "untested", the user has already read
 * why.
 */
export const tryPin =
  (pin: string, { flush }: Persistor): StoreOperation<Promise<'right' | 'wrong' | 'untested'>> =>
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
    return isRight ? 'right' : 'untested';
  };

/**
 * Continues a lock-out that began before the phone was switched off: its steady time is that of the
 * earlier run, and means nothing in this one.
 */
export const resumeLockout = (): StoreOperation<void> => (dispatch, getState) => {
  const { entryAttempts } = getState();
  const left = getLockoutTimeLeft(entryAttempts);
  if (left > 0)
    dispatch(setEntryAttemptActionCreator(createLockout(left, entryAttempts.attemptsCount)));
};
