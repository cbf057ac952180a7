import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import type { RootState } from './state';

/** Returns a function that tells whether the network is still the same as at this call. */
export function createSameNetworkCheck(): () => boolean {
  const network = appService.chainName;
  return () => appService.chainName === network;
}

/** Does the same for Tavro's derivation path. An account has different addresses on the two paths. */
function createSamePathCheck(): () => boolean {
  const isOnNorvixDerivationPath = () => appService.settingsManager.isNVXDerivationActive !== false;
  const before = isOnNorvixDerivationPath();
  return () => isOnNorvixDerivationPath() === before;
}

/**
 * Returns a function that tells whether the account and the network are still the same as at this call.
 * An operation that loads data calls it when they arrive, so that they are not stored for another account.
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
