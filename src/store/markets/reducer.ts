/*
 * Keeps the grouped markets and the two load statuses, each changed only by its own action. Any
 * other action returns the same state object.
 */
import type { Action } from '../createAction';
import { keepIfEqual } from '../keepIfEqual';
import {
  setDexMarketsActionCreator,
  setDexMarketsInitLoadStatusActionCreator,
  setDexMarketsUpdateStatusActionCreator,
} from './actions';
import { DEFAULT_STATE_MARKETS, type MarketsState } from './state';

export function marketsReducer(state = DEFAULT_STATE_MARKETS, action: Action): MarketsState {
  if (setDexMarketsActionCreator.match(action)) {
    // Old data goes in first, so that equal markets can keep their reference.
    return { ...state, data: keepIfEqual(state.data, action.payload) };
  }
  if (setDexMarketsInitLoadStatusActionCreator.match(action)) {
    return { ...state, initStatus: action.payload };
  }
  if (setDexMarketsUpdateStatusActionCreator.match(action)) {
    return { ...state, updateStatus: action.payload };
  }
  return state;
}
