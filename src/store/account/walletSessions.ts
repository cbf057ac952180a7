import { getErrorMessage } from '@/lib/errors';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { EBlockchains } from '@/types/chains';
import type { StoreOperation } from '../state';

/** The change that connected sites are told about. Only Tavro and EVM wallets have connected sites. */
export const ESessionUpdateType = { Chain: 'chainId', Account: 'account', All: 'all' } as const;
export type ESessionUpdateType = (typeof ESessionUpdateType)[keyof typeof ESessionUpdateType];

/**
 * Returns the wallet's public address, or on Norvix the name of the account. Returns an empty string if no
 * wallet is open.
 */
export const getWalletAddress =
  (): StoreOperation<string> =>
  (_dispatch, getState, { repositories }) => {
    try {
      if (repositories.family === EBlockchains.TAVRO) return repositories.address.getAddressC();
      if (repositories.family === EBlockchains.EVM) return repositories.address.getAddress();
      const auth = currentAuthSelector(getState());
      return auth?.actor || auth?.name || '';
    } catch {
      return '';
    }
  };

/**
 * Tells connected sites of a change, in the background: a site that cannot be reached must not
 * delay a log-in or a switch.
 */
export const updateWalletSessions =
  (type: ESessionUpdateType): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    // Norvix accounts do not use WalletConnect, so its client is neither loaded nor connected.
    if (appService.wallet.isNorvixWallet) return;
    const chainId = appService.constants.EVM_CHAIN_ID;
    const address = dispatch(getWalletAddress());
    import('@/services/walletConnect/sessionUpdates')
      .then(({ updateWCActiveSessionsChain, updateWCActiveSessionsAccount }) => {
        if (type !== ESessionUpdateType.Account) void updateWCActiveSessionsChain(chainId);
        if (type !== ESessionUpdateType.Chain && address) {
          void updateWCActiveSessionsAccount(chainId, address);
        }
      })
      .catch((error) =>
        debug.error('The connected sites were not updated', getErrorMessage(error)),
      );
  };
