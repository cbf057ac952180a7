import type { EvmWallet } from '@libs/evm/evmWallet';
import { ETokenType } from '@/types/enums';
import type { TransferRecord } from '@/types/history';
import type { KeyPairStrings } from '@/types/repositories';
import { KeyWalletAccountRepository } from '../keyWallet/keyWalletAccountRepository';
import { objToQueryString } from '../webServices/queryString';
import { readResponse } from '../webServices/readResponse';
import { tokenTransfersPage, transactionsPage } from './explorerResponses';
import { processEVMTokenTransfer, processEVMTransactions } from './explorerTransfers';
import { explorerUrlOf, networkOf } from './network';

export class AccountRepository extends KeyWalletAccountRepository<EvmWallet> {
  /**
   * Returns the newest page of a token's history. Throws if the explorer fails, because an empty list would
   * mean that there are no transfers.
   */
  async getTransactions(symbol: string, contract?: string): Promise<TransferRecord[]> {
    const wallet = this.requireWallet();
    if (contract) return fetchTokensTransfers(wallet, contract);
    return symbol === networkOf(wallet).symbol ? fetchTransactions(wallet) : [];
  }

  /** Returns the wallet's address as the public key. The wallet must already be open with this secret. */
  getPbAndPvtKeysFromKeyOrPhrase(keyOrPhrase: string): KeyPairStrings {
    return { publicKey: this.requireWallet().address, privateKey: keyOrPhrase };
  }
}

async function fetchTransactions(wallet: EvmWallet): Promise<TransferRecord[]> {
  const url = explorerUrlOf(wallet, 'transactions');
  return processEVMTransactions(networkOf(wallet), await readResponse(url, () => transactionsPage));
}

async function fetchTokensTransfers(wallet: EvmWallet, token: string): Promise<TransferRecord[]> {
  // Explorers list both directions only if the query has no `filter`: they refuse "to | from".
  const query = objToQueryString({ token, type: ETokenType.ERC20 });
  const url = explorerUrlOf(wallet, `token-transfers?${query}`);
  const { items } = await readResponse(url, () => tokenTransfersPage);
  return items?.map(processEVMTokenTransfer) ?? [];
}
