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
/** Updates these balances alone, when the others could not be read. */
export const updateAccountAssetsActionCreator = createAction<AccountAsset[]>(
  ETokensActions.UPDATE_ASSETS,
);
export const resetAssetsActionCreator = createAction(ETokensActions.RESET_ASSETS);
export const setTokensInitLoadStatusActionCreator = createAction<ERequestStatusType>(
  ETokensActions.SET_TOKENS_LOAD_STATUS,
);
export const setTokensUpdateStatusActionCreator = createAction<ERequestStatusType>(
  ETokensActions.SET_TOKENS_UPDATE_STATUS,
);
