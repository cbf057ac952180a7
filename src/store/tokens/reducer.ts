import type { Action } from '../createAction';
import { keepIfEqual } from '../keepIfEqual';
import {
  resetAssetsActionCreator,
  setAccountAssetsActionCreator,
  setAllTokensActionCreator,
  setTokensInitLoadStatusActionCreator,
  setTokensUpdateStatusActionCreator,
} from './actions';
import { DEFAULT_STATE_TOKENS, type TokensState } from './state';

export function tokensReducer(state = DEFAULT_STATE_TOKENS, action: Action): TokensState {
  if (setAllTokensActionCreator.match(action)) {
    return { ...state, all: keepIfEqual(state.all, action.payload) };
  }
  if (setAccountAssetsActionCreator.match(action)) {
    return { ...state, assets: keepIfEqual(state.assets, action.payload) };
  }
  if (resetAssetsActionCreator.match(action)) return { ...state, assets: [] };
  if (setTokensInitLoadStatusActionCreator.match(action)) {
    return { ...state, initLoadStatus: action.payload };
  }
  if (setTokensUpdateStatusActionCreator.match(action)) {
    return { ...state, updateStatus: action.payload };
  }
  return state;
}
