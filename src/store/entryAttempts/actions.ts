import { EEntryAttemptsActions } from '@/types/actionTypes';
import { createAction } from '../createAction';

export interface EntryAttemptsState {
  /** Wrong PINs in a row. */
  attemptsCount?: number;
  /** Milliseconds since the epoch; absent while entry is open. */
  unlockingTime?: number;
}

export const setEntryAttemptActionCreator = createAction<EntryAttemptsState>(
  EEntryAttemptsActions.SET_ENTRY_ATTEMPT,
);
export const resetEntryAttemptActionCreator = createAction(
  EEntryAttemptsActions.RESET_ENTRY_ATTEMPTS,
);
