import type { Action } from '../createAction';
import { resetEntryAttemptActionCreator, setEntryAttemptActionCreator } from './actions';
import { DEFAULT_ENTRY_ATTEMPTS, type EntryAttemptsState } from './state';

export function entryAttemptsReducer(
  state = DEFAULT_ENTRY_ATTEMPTS,
  action: Action,
): EntryAttemptsState {
  if (setEntryAttemptActionCreator.match(action)) return action.payload;
  if (resetEntryAttemptActionCreator.match(action)) return DEFAULT_ENTRY_ATTEMPTS;
  return state;
}
