import {
  BlockchainId,
  getTransactionsForAddresses,
  Network,
  SortOrder,
} from '@libs/tavro-client/kit/indexer';
import { MainnetConfig } from '@libs/tavro-client/kit/network';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { ETavroChains } from '@/types/chains';
import type { TavroHistoryTx } from '@/types/history';
import { MAX_TXS_LIMIT } from '../constants';

/** Returns a wallet's transactions, newest first. On the C-Chain these are the moves to and from it. */
export async function readHistory(
  wallet: TavroWallet,
  chain: string,
  limit = MAX_TXS_LIMIT,
): Promise<TavroHistoryTx[]> {
  const isMainnet = wallet.network.networkID === MainnetConfig.networkID;
  const query = {
    ...historyOf(wallet, chain),
    network: isMainnet ? Network.MAINNET : Network.TESTNET,
    pageSize: MAX_TXS_LIMIT,
    sortOrder: SortOrder.DESC,
  };
  return getTransactionsForAddresses(wallet.network, query, limit);
}

/** Returns the chain and the addresses for the query, newest addresses first. */
function historyOf(wallet: TavroWallet, chain: string) {
  const onP = wallet.getAllAddressesPSync().reverse();
  switch (chain) {
    case ETavroChains.X:
      return {
        blockchainId: BlockchainId.X_CHAIN,
        addresses: wallet.getAllAddressesXSync().reverse(),
      };
    case ETavroChains.P:
      return { blockchainId: BlockchainId.P_CHAIN, addresses: onP };
    case ETavroChains.C: {
      // An export is found by its destination address. X and P have the same addresses, so the longer list
      // contains all.
      const onX = wallet.getExternalAddressesXSync().reverse();
      const addresses = [wallet.getEvmAddressBech(), ...(onX.length > onP.length ? onX : onP)];
      return { blockchainId: BlockchainId.C_CHAIN, addresses };
    }
    default:
      throw new Error(`Invalid chain provided - ${chain}`);
  }
}
