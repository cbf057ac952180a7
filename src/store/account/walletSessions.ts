import { getErrorMessage } from '@/lib/errors';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { EBlockchains } from '@/types/chains';
import type { StoreOperation } from '../state';

/** What the sites that are connected to a Tavro or EVM wallet are to be told. */
export const ESessionUpdateType = { Chain: 'chainId', Account: 'account', All: 'all' } as const;
export type ESessionUpdateType = (typeof ESessionUpdateType)[keyof typeof ESessionUpdateType];

/** The address that other people and sites know the wallet by. */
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

/** Nobody waits for the sites: one that cannot be reached must not stop a log-in or a switch. */
export const updateWalletSessions =
  (type: ESessionUpdateType): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    // A Norvix account has no address for them, and its user is spared the kit and its relay.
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
      .catch((error) => debug.error('The sites were not told', getErrorMessage(error)));
  };
