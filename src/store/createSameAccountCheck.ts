import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import type { RootState } from './state';

/** Returns a function that tells whether the network is still the same as at this call. */
export function createSameNetworkCheck(): () => boolean {
  const network = appService.chainName;
  return () => appService.chainName === network;
}

/**
 * Returns a function that tells whether Tavro wallets still use the same derivation path. An account has
 * different addresses on the two paths.
 */
function createSamePathCheck(): () => boolean {
  const isOnNorvixDerivationPath = () => appService.settingsManager.isNVXDerivationActive !== false;
  const before = isOnNorvixDerivationPath();
  return () => isOnNorvixDerivationPath() === before;
}

/**
 * Returns a function that tells whether the account, the network and the derivation path are still the same
 * as at this call. Operations call that function when their data arrive, so that the data of one account are
 * not stored for another.
 */
export function createSameAccountCheck(getState: () => Pick<RootState, 'account'>): () => boolean {
  const isSameNetwork = createSameNetworkCheck();
  const isSamePath = createSamePathCheck();
  const before = currentAuthSelector(getState());
  return () => {
    const now = currentAuthSelector(getState());
    const isSameWallet =
      now === before || (!!now && !!before && appService.authUtils.isSameWallet(before, now));
    return isSameWallet && isSameNetwork() && isSamePath();
  };
}
