import type { AuthListsByNetwork, AuthRecord, WaKeyRecord } from '@/types/accounts';
import { EAccountActions } from '@/types/actionTypes';
import type { AccountState } from '@/types/state';
import { createAction } from '../createAction';

export const setAccountTavroActionCreator = createAction<AccountState['tavro']>(
  EAccountActions.SET_TAVRO,
);
export const addAccountAuthsActionCreator = createAction<AuthRecord[]>(EAccountActions.ADD_AUTHS);
export const setAccountAuthListActionCreator = createAction<AuthRecord[] | AuthListsByNetwork>(
  EAccountActions.SET_AUTH_LIST,
);
export const setAccountCurrentAuthActionCreator = createAction<AuthRecord | undefined>(
  EAccountActions.SET_CURRENT_AUTH,
);
export const setAccountCurrentAuthAndUpdateAllAuthsActionCreator = createAction<AuthRecord>(
  EAccountActions.SET_CURRENT_AUTH_AND_UPDATE_ALL_AUTHS,
);
export const setAccountChainActionCreator = createAction<AccountState['chain']>(
  EAccountActions.SET_CHAIN,
);
export const setCurrentAuthSelectedWAKey = createAction<WaKeyRecord>(
  EAccountActions.SET_SELECTED_WA_KEY,
);
export const resetAccountActionCreator = createAction(EAccountActions.RESET_ACCOUNT);
export const resetChainAndTavroActionCreator = createAction(EAccountActions.RESET_CHAIN_AND_TAVRO);
export const updateAccountInfoActionCreator = createAction<
  Pick<AuthRecord, 'name' | 'avatar' | 'shouldNotAskAccountName'>
>(EAccountActions.UPDATE_INFO);
export const setLoginRequestAccepted = createAction<boolean | undefined>(
  EAccountActions.SET_LOGIN_REQUEST_ACCEPTED,
);
