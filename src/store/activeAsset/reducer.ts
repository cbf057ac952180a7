/*
 * Keeps the active asset: the payload replaces the whole state, so no field of the previous asset
 * remains.
 */
import type { Action } from '../createAction';
import { setActiveAssetActionCreator } from './actions';
import { type ActiveAssetState, DEFAULT_STATE_ACTIVE_ASSET } from './state';

export function activeAssetReducer(
  state = DEFAULT_STATE_ACTIVE_ASSET,
  action: Action,
): ActiveAssetState {
  return setActiveAssetActionCreator.match(action) ? action.payload : state;
}
