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

// Anybody can transfer an amount of 0, even a token's in the wallet's name, from or to an address that looks like
// one that the user knows. The user might copy that address from the history, so these transfers are left out.

async function fetchTransactions(wallet: EvmWallet): Promise<TransferRecord[]> {
  const url = explorerUrlOf(wallet, 'transactions');
  const page = await readResponse(url, () => transactionsPage);
  // The wallet's own calls of contracts often transfer no coins.
  return processEVMTransactions(networkOf(wallet), page).filter(
    ({ from, amount }) => amount !== '0' || from?.toLowerCase() === wallet.address.toLowerCase(),
  );
}

async function fetchTokensTransfers(wallet: EvmWallet, token: string): Promise<TransferRecord[]> {
  // Explorers list both directions only if the query has no `filter`: they refuse "to | from".
  const query = objToQueryString({ token, type: ETokenType.ERC20 });
  const url = explorerUrlOf(wallet, `token-transfers?${query}`);
  const { items } = await readResponse(url, () => tokenTransfersPage);
  return (items ?? []).map(processEVMTokenTransfer).filter(({ amount }) => amount !== '0');
}
