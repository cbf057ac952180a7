import { isAction, type Middleware } from '@reduxjs/toolkit';
import { getErrorMessage } from '@/lib/errors';
import { appService } from '@/services/appService';
import {
  addAccountAuthsActionCreator,
  setAccountAuthListActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
  updateAccountInfoActionCreator,
} from '../account/actions';

const ACCOUNT_CHANGES: readonly string[] = [
  addAccountAuthsActionCreator.type,
  setAccountAuthListActionCreator.type,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator.type,
  updateAccountInfoActionCreator.type,
];

/** Saves the accounts and their order after each change, in the background. */
export const authsMiddleware = (): Middleware => () => (next) => (action) => {
  const result = next(action);
  if (isAction(action) && ACCOUNT_CHANGES.includes(action.type)) {
    appService.authUtils
      .saveDataToAsyncStorage()
      .catch((error) => debug.error('The accounts were not saved', getErrorMessage(error)));
  }
  return result;
};
