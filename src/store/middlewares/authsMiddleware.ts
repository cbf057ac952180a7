import { isAction, type Middleware } from '@reduxjs/toolkit';
import { getErrorMessage } from '@/lib/errors';
import { appService } from '@/services/appService';
import {
  addAccountAuthsActionCreator,
  setAccountAuthListActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
  updateAccountInfoActionCreator,
} from '../account/actions';

const CHANGES_OF_THE_ORDER: readonly string[] = [
  addAccountAuthsActionCreator.type,
  setAccountAuthListActionCreator.type,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator.type,
  updateAccountInfoActionCreator.type,
];

/** Saves the order of the accounts after each change. Nobody waits for it. */
export const authsMiddleware = (): Middleware => () => (next) => (action) => {
  const result = next(action);
  if (isAction(action) && CHANGES_OF_THE_ORDER.includes(action.type)) {
    appService.authUtils
      .saveDataToAsyncStorage()
      .catch((error) => debug.error('The accounts were not saved', getErrorMessage(error)));
  }
  return result;
};
