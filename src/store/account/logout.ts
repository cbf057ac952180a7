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
 * Leaves the current account, and with it all that was loaded for it; the list of accounts stays. What
 * is saved follows by itself: removing the saved state instead would also lose linked sites and the
 * count of wrong PINs.
 */
export const logout = (): StoreOperation<Promise<void>> => async (dispatch, getState) => {
  const actor = currentAuthSelector(getState())?.actor;
  if (actor) {
    AsyncWrapperStorage.removeItem(`waKeys:${actor}`).catch((error) =>
      debug.error('The order of the keys was not removed', getErrorMessage(error)),
    );
  }
  dispatch(setAuthActionCreator(false));
  dispatch(setAccountCurrentAuthActionCreator());
  await keychainAccessService.forgetKeysInMemory();
  await forgetDepositProofs();
  await webWalletLink.logout();
};
