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
    ...chainAndAddresses(wallet, chain),
    network: isMainnet ? Network.MAINNET : Network.TESTNET,
    pageSize: MAX_TXS_LIMIT,
    sortOrder: SortOrder.DESC,
  };
  return getTransactionsForAddresses(wallet.network, query, limit);
}

/** Returns the chain and the addresses for the query, newest addresses first. */
function chainAndAddresses(wallet: TavroWallet, chain: string) {
  const addressesOnP = wallet.getAllAddressesPSync().reverse();
  switch (chain) {
    case ETavroChains.X:
      return {
        blockchainId: BlockchainId.X_CHAIN,
        addresses: wallet.getAllAddressesXSync().reverse(),
      };
    case ETavroChains.P:
      return { blockchainId: BlockchainId.P_CHAIN, addresses: addressesOnP };
    case ETavroChains.C: {
      // The indexer finds an export by its destination address. The addresses on X and P are the same, so
      // the longer list contains all.
      const addressesOnX = wallet.getExternalAddressesXSync().reverse();
      const destinations = addressesOnX.length > addressesOnP.length ? addressesOnX : addressesOnP;
      const addresses = [wallet.getEvmAddressBech(), ...destinations];
      return { blockchainId: BlockchainId.C_CHAIN, addresses };
    }
    default:
      throw new Error(`Invalid chain provided - ${chain}`);
  }
}
