import { lastStatusUnlessPending } from '@/lib/loadStatus';
import type { AccountAsset } from '@/types/assets';
import type { Action } from '../createAction';
import { keepIfEqual } from '../keepIfEqual';
import {
  resetAssetsActionCreator,
  setAccountAssetsActionCreator,
  setAllTokensActionCreator,
  setTokensInitLoadStatusActionCreator,
  setTokensUpdateStatusActionCreator,
  updateAccountAssetsActionCreator,
} from './actions';
import { DEFAULT_STATE_TOKENS, type TokensState } from './state';

const isSame = (a: AccountAsset, b: AccountAsset) =>
  a.symbol === b.symbol && a.contract === b.contract && a.chain === b.chain;

export function tokensReducer(state = DEFAULT_STATE_TOKENS, action: Action): TokensState {
  if (setAllTokensActionCreator.match(action)) {
    return { ...state, all: keepIfEqual(state.all, action.payload) };
  }
  if (setAccountAssetsActionCreator.match(action)) {
    const assets = keepIfEqual(state.assets, action.payload);
    return { ...state, assets, hasAssets: true, lacksAssets: false };
  }
  if (updateAccountAssetsActionCreator.match(action)) {
    const updated = action.payload;
    const others = state.assets.filter((asset) => !updated.some((other) => isSame(asset, other)));
    const assets = keepIfEqual(state.assets, [...updated, ...others]);
    const lacksAssets = state.lacksAssets || !state.hasAssets;
    return { ...state, assets, hasAssets: true, lacksAssets };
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
