import type { Chain } from '@libs/tavro-client/kit/addresses';
import {
  BlockchainId,
  getTransactionsForAddresses,
  Network,
  SortOrder,
} from '@libs/tavro-client/kit/indexer';
import { MainnetConfig, type TavroNetwork } from '@libs/tavro-client/kit/network';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { ETavroChains } from '@/types/chains';
import type { TavroHistoryTx } from '@/types/history';
import { MAX_TXS_LIMIT } from '../constants';

const blockchainIds = {
  X: BlockchainId.X_CHAIN,
  P: BlockchainId.P_CHAIN,
  C: BlockchainId.C_CHAIN,
} as const;

const MAX_PAGE_SIZE = 100;

/** Returns a wallet's transactions, newest first. On the C-Chain these are the moves to and from it. */
export const readHistory = async (
  wallet: TavroWallet,
  chain: string,
  limit?: number,
): Promise<TavroHistoryTx[]> =>
  readHistoryOf(wallet.network, chain as Chain, addressesOn(wallet, chain), limit);

/** Returns the transactions of some addresses, newest first. */
export async function readHistoryOf(
  network: TavroNetwork,
  chain: Chain,
  addresses: string[],
  limit = MAX_TXS_LIMIT,
): Promise<TavroHistoryTx[]> {
  const isMainnet = network.networkID === MainnetConfig.networkID;
  const query = {
    blockchainId: blockchainIds[chain],
    addresses,
    network: isMainnet ? Network.MAINNET : Network.TESTNET,
    pageSize: Math.min(limit, MAX_PAGE_SIZE),
    sortOrder: SortOrder.DESC,
  };
  return getTransactionsForAddresses(network, query, limit);
}

/** Returns the addresses for the query, newest first. */
function addressesOn(wallet: TavroWallet, chain: string): string[] {
  const addressesOnP = wallet.getAllAddressesPSync().reverse();
  switch (chain) {
    case ETavroChains.X:
      return wallet.getAllAddressesXSync().reverse();
    case ETavroChains.P:
      return addressesOnP;
    case ETavroChains.C: {
      // The indexer finds an export by its destination address. The addresses on X and P are the same, so
      // the longer list contains all.
      const addressesOnX = wallet.getExternalAddressesXSync().reverse();
      const destinations = addressesOnX.length > addressesOnP.length ? addressesOnX : addressesOnP;
      return [wallet.getEvmAddressBech(), ...destinations];
    }
    default:
      throw new Error(`Invalid chain provided - ${chain}`);
  }
}
