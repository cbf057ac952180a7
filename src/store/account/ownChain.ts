import { getTavroChainName } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { EBlockchains, ETavroChains, NORVIX_CHAIN_NAME } from '@/types/chains';
import { activeAssetChainSelector } from '../selectors/activeAsset';
import type { StoreOperation } from '../state';
import { getWalletAddress } from './walletSessions';

/** Returns the address of a Tavro wallet on the chain of the active asset. */
export const getCurrentTavroChainAddress =
  (): StoreOperation<string | undefined> =>
  (_dispatch, getState, { repositories }) =>
    repositories.family === EBlockchains.TAVRO
      ? repositories.address.getAddressesByChainName(activeAssetChainSelector(getState()))
      : undefined;

export interface OwnChain {
  /** The key by which the send and receive pages identify the chain. */
  key: string;
  /** The wallet's address, or its account name on Norvix. Empty if there is no wallet. */
  address: string;
}

/** Returns the chain of the active asset, and the wallet's address on it. */
export const getOwnChain = (): StoreOperation<OwnChain> => (dispatch, getState) => {
  const { isNorvixWallet, isTavroWallet } = appService.wallet;
  if (isTavroWallet) {
    const chain = activeAssetChainSelector(getState()) ?? ETavroChains.X;
    return {
      key: getTavroChainName(chain),
      address: dispatch(getCurrentTavroChainAddress()) ?? '',
    };
  }
  const key = isNorvixWallet ? NORVIX_CHAIN_NAME : appService.constants.CURRENT_NET_DISPLAY_NAME;
  return { key, address: dispatch(getWalletAddress()) };
};
