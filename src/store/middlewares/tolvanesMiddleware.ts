import { isAction, type Middleware } from '@reduxjs/toolkit';
import { target } from '@/platform/target';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import type { AuthRecord } from '@/types/accounts';
import {
  addAccountAuthsActionCreator,
  setAccountCurrentAuthActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
  setCurrentAuthSelectedWAKey,
  updateAccountInfoActionCreator,
} from '../account/actions';

/** Copies each change of the current account into the list of accounts that the browser build keeps. */
export const tolvanesMiddleware = (): Middleware => () => (next) => (action) => {
  const result = next(action);
  if (target === 'web' && isAction(action)) copyAccount(action);
  return result;
};

function copyAccount(action: { type: string }): void {
  if (addAccountAuthsActionCreator.match(action)) {
    // The first new account counts as the current one until an account is selected.
    const [auth] = action.payload;
    if (auth) addAsCurrent(auth);
  } else if (setAccountCurrentAuthAndUpdateAllAuthsActionCreator.match(action)) {
    addAsCurrent(action.payload);
  } else if (setCurrentAuthSelectedWAKey.match(action)) {
    tolvaneAccountsService.setSelectedWaKey(action.payload);
  } else if (updateAccountInfoActionCreator.match(action)) {
    tolvaneAccountsService.updateAccount(action.payload);
  } else if (setAccountCurrentAuthActionCreator.match(action)) {
    tolvaneAccountsService.setCurrentAuth(action.payload);
  }
}

function addAsCurrent(auth: AuthRecord): void {
  tolvaneAccountsService.setCurrentAuth(auth);
  tolvaneAccountsService.addAccount(auth);
}
