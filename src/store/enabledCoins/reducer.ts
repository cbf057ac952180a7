import type { Action } from '../createAction';
import { setEnabledCoinsActionCreator } from './actions';
import { DEFAULT_STATE_ENABLED_COINS, type EnabledCoinsState } from './state';

export function enabledCoinsReducer(
  state = DEFAULT_STATE_ENABLED_COINS,
  action: Action,
): EnabledCoinsState {
  return setEnabledCoinsActionCreator.match(action) ? action.payload : state;
}
