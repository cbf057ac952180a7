import { getErrorMessage } from '@/lib/errors';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import type { Persistor } from '../persistence';
import { attemptsCountSelector } from '../selectors/entryAttempts';
import type { StoreOperation } from '../state';
import { resetEntryAttemptActionCreator, setEntryAttemptActionCreator } from './actions';
import { getLockoutTimeFromEnteredAttempts, getLockoutTimeLeft, lockedFor } from './lockOut';

/** One more wrong PIN. */
const countWrongPin = (): StoreOperation<void> => (dispatch, getState) => {
  const count = attemptsCountSelector(getState()) + 1;
  const time = getLockoutTimeFromEnteredAttempts(count);
  dispatch(setEntryAttemptActionCreator(lockedFor(time, count)));
};

/**
 * Every PIN counts as wrong, and is saved as such, before it is tested: neither closing the app nor a
 * full storage gives a try for free. Of an "untested" one the user has been told why.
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
    // The key store tells of its failures itself.
    const isRight = isCounted && (await keychainAccessService.isRightPin(pin).catch(() => {}));
    if (isRight === false) return 'wrong';

    dispatch(isRight ? resetEntryAttemptActionCreator() : setEntryAttemptActionCreator(before));
    await save();
    return isRight ? 'right' : 'untested';
  };

/** A lock-out in which the phone was switched off goes on by the clock of this run. */
export const resumeLockout = (): StoreOperation<void> => (dispatch, getState) => {
  const { entryAttempts } = getState();
  const left = getLockoutTimeLeft(entryAttempts);
  if (left > 0)
    dispatch(setEntryAttemptActionCreator(lockedFor(left, entryAttempts.attemptsCount)));
};
