/*
 * Computes the account state: the open account, the list of all accounts and the data loaded from
 * the chain. Actions that change the list go through `appService.authUtils`, whose returned list
 * replaces the old one, so the two stay in step. Actions that concern only the open account or its
 * chain data leave the list alone. An action that matches no branch returns the same state object.
 */
import { appService } from '@/services/appService';
import { getPermission } from '@/services/keys/permissions';
import type { AuthRecord } from '@/types/accounts';
import type { AccountState } from '@/types/state';
import type { Action } from '../createAction';
import {
  addAccountAuthsActionCreator,
  resetAccountActionCreator,
  resetChainAndTavroActionCreator,
  setAccountAuthListActionCreator,
  setAccountChainActionCreator,
  setAccountCurrentAuthActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
  setAccountTavroActionCreator,
  setCurrentAuthSelectedWAKey,
  setLoginRequestAccepted,
  updateAccountInfoActionCreator,
} from './actions';
import { DEFAULT_STATE_ACCOUNT } from './state';

/**
 * Returns the current account with the keys that it has in the list, since the user may have replaced them. The open
 * wallet of another family belongs to its key, and keeps it.
 */
function withListedKeys(current: AuthRecord, allAuths: AuthRecord[]): AuthRecord {
  const listed = allAuths.find(({ actor }) => actor === current.actor);
  if (!appService.wallet.isNorvixWallet || !listed) return current;
  const { permission, keys, addresses } = listed;
  // The three fields belong together, since a new key may sign with another permission and have
  // other addresses. The name, avatar and selected passkey stay those of the open account.
  return { ...current, permission, keys, addresses };
}

/**
 * This reducer is not pure: it passes each change to `appService.authUtils`, which keeps the order of
 * the accounts and returns the new list.
 */
export function accountReducer(state = DEFAULT_STATE_ACCOUNT, action: Action): AccountState {
  const { authUtils } = appService;
  const { currentAuth } = state;

  if (setAccountCurrentAuthAndUpdateAllAuthsActionCreator.match(action)) {
    const allAuths = authUtils.getSortedAuthsWithCurrentAuthAndUpdateSequence(action.payload);
    return { ...state, allAuths, currentAuth: action.payload };
  }
  // The payload is a newly loaded list, so the open account may be out of date and is compared
  // with it. Without an open account, `currentAuth` stays undefined.
  if (setAccountAuthListActionCreator.match(action)) {
    const allAuths = authUtils.getSortedAuthsAndUpdateSequence(action.payload);
    return {
      ...state,
      allAuths,
      currentAuth: currentAuth && withListedKeys(currentAuth, allAuths),
    };
  }
  // Leaves `currentAuth` alone, so a log-in that the user has left can add its account without
  // opening it.
  if (addAccountAuthsActionCreator.match(action)) {
    const allAuths = authUtils.getSortedAuthsWithNewAuthAndUpdateSequence(action.payload);
    return { ...state, allAuths };
  }
  if (updateAccountInfoActionCreator.match(action)) {
    if (!currentAuth) return state;
    const { name, avatar, shouldNotAskAccountName } = action.payload;
    // An empty or missing value keeps the old one. An empty name therefore cannot clear "Alice",
    // and once `shouldNotAskAccountName` is true, this action cannot set it back to false.
    const updated = {
      ...currentAuth,
      name: name || currentAuth.name,
      avatar: avatar || currentAuth.avatar,
      shouldNotAskAccountName: shouldNotAskAccountName || currentAuth.shouldNotAskAccountName,
    };
    const allAuths = authUtils.getSortedAuthsWithCurrentAuthAndUpdateSequence(updated, true);
    return { ...state, allAuths, currentAuth: updated };
  }

  // Without a payload this closes the account, as `logout` does, while the list keeps it for a
  // later log-in.
  if (setAccountCurrentAuthActionCreator.match(action)) {
    return { ...state, currentAuth: action.payload };
  }
  if (setCurrentAuthSelectedWAKey.match(action)) {
    if (!currentAuth) return state;
    const selectedWaKey = action.payload;
    // The permission depends on the key that signs, so it is worked out again with each selection.
    // Only the open account changes, not its entry in the list.
    const permission = getPermission(currentAuth.actor ?? '', undefined, selectedWaKey);
    return { ...state, currentAuth: { ...currentAuth, selectedWaKey, permission } };
  }
  if (setAccountChainActionCreator.match(action)) return { ...state, chain: action.payload };
  if (setAccountTavroActionCreator.match(action)) return { ...state, tavro: action.payload };
  if (setLoginRequestAccepted.match(action)) {
    return { ...state, isLoginRequestAccepted: action.payload };
  }
  // Drops only what was loaded from the chain. The open account remains the same object.
  if (resetChainAndTavroActionCreator.match(action)) {
    return { ...state, chain: undefined, tavro: undefined };
  }
  // Clears this state only: `authUtils` is not called here and keeps its order of accounts.
  if (resetAccountActionCreator.match(action)) return DEFAULT_STATE_ACCOUNT;
  return state;
}
