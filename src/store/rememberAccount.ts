import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import type { RootState } from './state';

/** Tells later whether the network is still the one that is live now. */
export function rememberNetwork(): () => boolean {
  const network = appService.chainName;
  return () => appService.chainName === network;
}

/** The same for Tavro's derivation path: the same account has another address on the other one. */
function rememberDerivationPath(): () => boolean {
  const isOnOtherPath = () => appService.settingsManager.isNVXDerivationActive === false;
  const before = isOnOtherPath();
  return () => isOnOtherPath() === before;
}

/**
 * Remembers whose data a load is for, and tells later whether that account is still the current
 * one, on the same network. What arrives for another is dropped: neither its data nor its status is
 * stored.
 */
export function rememberAccount(getState: () => Pick<RootState, 'account'>): () => boolean {
  const isSameNetwork = rememberNetwork();
  const isSamePath = rememberDerivationPath();
  const before = currentAuthSelector(getState());
  return () => {
    const now = currentAuthSelector(getState());
    const isSameAccount =
      now === before || (!!now && !!before && appService.authUtils.isSameAccount(before, now));
    return isSameAccount && isSameNetwork() && isSamePath();
  };
}
