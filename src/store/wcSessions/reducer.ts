/*
 * Keeps the session list without changing an array in place; actions of other parts return the
 * same array, so nothing appears changed.
 */
import type { Action } from '../createAction';
import {
  addWCSessionActionCreator,
  deleteWCSessionActionCreator,
  resetWCSessionsActionCreator,
} from './actions';
import { DEFAULT_STATE_WC_SESSIONS, type WcSessionsState } from './state';

export function wcSessionsReducer(
  state = DEFAULT_STATE_WC_SESSIONS,
  action: Action,
): WcSessionsState {
  // Does not look for duplicates: syncWCSessions skips the topics that are already listed.
  if (addWCSessionActionCreator.match(action)) return [action.payload, ...state];
  if (deleteWCSessionActionCreator.match(action)) {
    // An unknown topic removes nothing, but still gives a new array.
    return state.filter(({ topic }) => topic !== action.payload);
  }
  if (resetWCSessionsActionCreator.match(action)) return DEFAULT_STATE_WC_SESSIONS;
  return state;
}
