import type { StoreOperation } from '../state';
import { setEntryAttemptActionCreator } from './actions';
import { getLockoutTimeFromEnteredAttempts, getLockoutTimeLeft, lockedFor } from './lockOut';

/** One more wrong PIN. */
export const countWrongPin = (): StoreOperation<void> => (dispatch, getState) => {
  const count = (getState().entryAttempts.attemptsCount ?? 0) + 1;
  const time = getLockoutTimeFromEnteredAttempts(count);
  dispatch(setEntryAttemptActionCreator(lockedFor(time, count)));
};

/** A lock-out in which the phone was switched off goes on by the clock of this run. */
export const resumeLockout = (): StoreOperation<void> => (dispatch, getState) => {
  const { entryAttempts } = getState();
  const left = getLockoutTimeLeft(entryAttempts);
  if (left > 0)
    dispatch(setEntryAttemptActionCreator(lockedFor(left, entryAttempts.attemptsCount)));
};
