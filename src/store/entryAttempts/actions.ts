import { EEntryAttemptsActions } from '@/types/actionTypes';
import { createAction } from '../createAction';
import type { EntryAttemptsState } from './state';

export const setEntryAttemptActionCreator = createAction<EntryAttemptsState>(
  EEntryAttemptsActions.SET_ENTRY_ATTEMPT,
);
export const resetEntryAttemptActionCreator = createAction(
  EEntryAttemptsActions.RESET_ENTRY_ATTEMPTS,
);
