/*
 * Keeps the log-in flag and the status of the first load independent: each action replaces one
 * field in a copy, and other actions return the same object.
 */
import type { Action } from '../createAction';
import { setAppInitStatusActionCreator, setAuthActionCreator } from './actions';
import { type AppStatusState, DEFAULT_STATE_APP_STATUS } from './state';

export function applicationStatusReducer(
  state = DEFAULT_STATE_APP_STATUS,
  action: Action,
): AppStatusState {
  if (setAuthActionCreator.match(action)) return { ...state, isAuth: action.payload };
  if (setAppInitStatusActionCreator.match(action)) return { ...state, initState: action.payload };
  return state;
}
