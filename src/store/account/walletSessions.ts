import { getErrorMessage } from '@/lib/errors';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { EBlockchains } from '@/types/chains';
import type { StoreOperation } from '../state';

/** What the sites that are connected to a Tavro or EVM wallet are to be told. */
export const ESessionUpdateType = { Chain: 'chainId', Account: 'account', All: 'all' } as const;
export type ESessionUpdateType = (typeof ESessionUpdateType)[keyof typeof ESessionUpdateType];

type UpdateSessions = (chainId: string, address: string) => Promise<void>;

export interface SessionUpdates {
  updateWCActiveSessionsChain: UpdateSessions;
  updateWCActiveSessionsAccount: UpdateSessions;
}

let updates: SessionUpdates | undefined;

/** The WalletConnect sessions are kept below the store, so their updates are handed in. */
export function setSessionUpdates(given: SessionUpdates | undefined): void {
  updates = given;
}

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
    const chainId = appService.constants.EVM_CHAIN_ID;
    if (!updates || !chainId) return;
    const { updateWCActiveSessionsChain, updateWCActiveSessionsAccount } = updates;
    const wanted = {
      [ESessionUpdateType.Chain]: [updateWCActiveSessionsChain],
      [ESessionUpdateType.Account]: [updateWCActiveSessionsAccount],
      [ESessionUpdateType.All]: [updateWCActiveSessionsChain, updateWCActiveSessionsAccount],
    }[type];
    const address = dispatch(getWalletAddress());
    for (const update of wanted) {
      update(chainId, address).catch((error) =>
        debug.error('A connected site was not told of the change', getErrorMessage(error)),
      );
    }
  };
