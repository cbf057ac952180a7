import { lastStatusUnlessPending } from '@/lib/loadStatus';
import type { Action } from '../createAction';
import { keepIfEqual } from '../keepIfEqual';
import {
  resetAssetsActionCreator,
  setAccountAssetsActionCreator,
  setAllTokensActionCreator,
  setNativeAssetActionCreator,
  setTokensInitLoadStatusActionCreator,
  setTokensUpdateStatusActionCreator,
} from './actions';
import { DEFAULT_STATE_TOKENS, type TokensState } from './state';

export function tokensReducer(state = DEFAULT_STATE_TOKENS, action: Action): TokensState {
  if (setAllTokensActionCreator.match(action)) {
    return { ...state, all: keepIfEqual(state.all, action.payload) };
  }
  if (setAccountAssetsActionCreator.match(action)) {
    const assets = keepIfEqual(state.assets, action.payload);
    return { ...state, assets, hasAssets: true, lacksTokens: false };
  }
  if (setNativeAssetActionCreator.match(action)) {
    const tokens = state.assets.filter(({ contract }) => contract);
    const assets = keepIfEqual(state.assets, [action.payload, ...tokens]);
    const lacksTokens = state.lacksTokens || !state.hasAssets;
    return { ...state, assets, hasAssets: true, lacksTokens };
  }
  if (resetAssetsActionCreator.match(action)) return { ...state, assets: [], hasAssets: false };
  if (setTokensInitLoadStatusActionCreator.match(action)) {
    return { ...state, ...lastStatusUnlessPending(action.payload), initLoadStatus: action.payload };
  }
  if (setTokensUpdateStatusActionCreator.match(action)) {
    return { ...state, ...lastStatusUnlessPending(action.payload), updateStatus: action.payload };
  }
  return state;
}
