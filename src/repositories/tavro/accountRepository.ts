import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import type { TavroWallet } from '@libs/tavro-client/kit/wallet';
import type { TavroHistoryTx } from '@/types/history';
import { KeyWalletAccountRepository } from '../keyWallet/keyWalletAccountRepository';
import { readHistory } from './history';
import { type TavroUtxoTransaction, TransactionSummary } from './transactionSummary';

export class AccountRepository extends KeyWalletAccountRepository<TavroWallet> {
  async getTransactions(chain: string, limit?: number): Promise<TavroHistoryTx[]> {
    return readHistory(this.requireWallet(), chain, limit);
  }

  getHistoryAddresses(): string[] {
    const wallet = this.requireWallet();
    return [...wallet.getAllAddressesPSync(), ...wallet.getAllAddressesXSync()];
  }

  /** Returns the outputs on the P-Chain that can be staked, including locked ones. */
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
}
