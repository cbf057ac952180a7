import { ETokensActions } from '@/types/actionTypes';
import type { AccountAsset, TokenListEntry } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';
import { createAction } from '../createAction';

export const setAllTokensActionCreator = createAction<TokenListEntry[]>(
  ETokensActions.SET_ALL_TOKENS,
);
export const setAccountAssetsActionCreator = createAction<AccountAsset[]>(
  ETokensActions.SET_ASSETS,
);
/** Sets the coin of an EVM network alone, when the tokens could not be read. */
export const setNativeAssetActionCreator = createAction<AccountAsset>(
  ETokensActions.SET_NATIVE_ASSET,
);
export const resetAssetsActionCreator = createAction(ETokensActions.RESET_ASSETS);
export const setTokensInitLoadStatusActionCreator = createAction<ERequestStatusType>(
  ETokensActions.SET_TOKENS_LOAD_STATUS,
);
export const setTokensUpdateStatusActionCreator = createAction<ERequestStatusType>(
  ETokensActions.SET_TOKENS_UPDATE_STATUS,
);
