import {
  BlockchainId,
  getTransactionsForAddresses,
  Network,
  SortOrder,
} from '@libs/tavro-client/kit/indexer';
import { MainnetConfig } from '@libs/tavro-client/kit/network';
import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import { ETavroChains } from '@/types/chains';
import type { TavroHistoryTx } from '@/types/history';
import type { KeyPairTexts } from '@/types/repositories';
import { MAX_TXS_LIMIT } from '../constants';
import { KeyWalletAccountRepository } from '../keyWallet/keyWalletAccountRepository';
import { type TavroUtxoTransaction, TransactionSummary } from './transactionSummary';

export class AccountRepository extends KeyWalletAccountRepository<TavroWallet> {
  /** Newest first. On the C-Chain these are the moves to and from it. */
  async getTransactions(chain: string, limit = MAX_TXS_LIMIT): Promise<TavroHistoryTx[]> {
    const wallet = this.requireWallet();
    const isMainnet = wallet.network.networkID === MainnetConfig.networkID;
    const query = {
      ...historyOf(wallet, chain),
      network: isMainnet ? Network.MAINNET : Network.TESTNET,
      pageSize: MAX_TXS_LIMIT,
      sortOrder: SortOrder.DESC,
    };
    return getTransactionsForAddresses(wallet.network, query, limit);
  }

  getHistoryAddresses(): string[] {
    const wallet = this.requireWallet();
    return [...wallet.getAllAddressesPSync(), ...wallet.getAllAddressesXSync()];
  }

  getUTXOs(): PChainUTXO[] {
    return this.requireWallet().getUtxosP().getStakeableUTXOs();
  }

  getTransactionSummary = (tx: TavroUtxoTransaction) => this.summarise(tx).summary;
  getLoss = (tx: TavroUtxoTransaction) => this.summarise(tx).getLoss();
  getProfit = (tx: TavroUtxoTransaction) => this.summarise(tx).getProfit();
  getLossNFT = (tx: TavroUtxoTransaction) => this.summarise(tx).getLossNFT();
  getGainNFT = (tx: TavroUtxoTransaction) => this.summarise(tx).getGainNFT();
  getNFTsSummary = (tx: TavroUtxoTransaction) => this.summarise(tx).getNFTsSummary();

  private summarise(tx: TavroUtxoTransaction): TransactionSummary {
    return new TransactionSummary(tx, this.requireWallet().getAllAddressesXSync());
  }

  /** Of the open wallet: its secret is stored under its C-Chain address. */
  getPbAndPvtKeysFromKeyOrPhrase(keyOrPhrase: string): KeyPairTexts {
    const publicKey = this.requireWallet().getAddressC();
    return isMnemonicPhrase(keyOrPhrase) ? { publicKey } : { publicKey, privateKey: keyOrPhrase };
  }
}

/** The newest addresses first. */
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
      // An export is found by the address that it goes to. X and P share those: the longer list has all.
      const onX = wallet.getExternalAddressesXSync().reverse();
      const addresses = [wallet.getEvmAddressBech(), ...(onX.length > onP.length ? onX : onP)];
      return { blockchainId: BlockchainId.C_CHAIN, addresses };
    }
    default:
      throw new Error(`Invalid chain provided - ${chain}`);
  }
}
