import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { getErrorMessage } from '@/lib/errors';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { forgetDepositProofs } from '@/repositories/norvix/depositProofs';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { webWalletLink } from '@/services/web/webWalletLink';
import { setAuthActionCreator } from '../applicationStatus/actions';
import type { StoreOperation } from '../state';
import { setAccountCurrentAuthActionCreator } from './actions';

/**
 * Leaves the current account and clears the data that were loaded for it, but keeps the list of
 * accounts. The saved state as a whole stays, since it also contains linked sites.
 */
export const logout = (): StoreOperation<Promise<void>> => async (dispatch, getState) => {
  const actor = currentAuthSelector(getState())?.actor;
  if (actor) {
    AsyncWrapperStorage.removeItem(`waKeys:${actor}`).catch((error) =>
      debug.error('The saved order of the keys was not removed', getErrorMessage(error)),
    );
  }
  dispatch(setAuthActionCreator(false));
  dispatch(setAccountCurrentAuthActionCreator());
  await keychainAccessService.forgetKeysInMemory();
  await forgetDepositProofs();
  await webWalletLink.logout();
};
