import type { EvmWallet } from '@libs/evm/evmWallet';
import { ETokenType } from '@/types/enums';
import type { TransferRecord } from '@/types/history';
import { KeyWalletAccountRepository } from '../keyWallet/keyWalletAccountRepository';
import { objToQueryString } from '../webServices/queryString';
import { tokenTransfersPage, transactionsPage } from './explorerResponses';
import {
  processEVMTokenTransfer,
  processEVMTransactions,
  processTokenPayments,
} from './explorerTransfers';
import { networkOf, readExplorerList } from './network';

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
}

// Anybody can transfer an amount of 0, even a token's in the wallet's name, from or to an address that looks like
// one that the user knows. The user might copy that address from the history, so these transfers are left out.
//
// Anybody can also fill the newest page with tiny transfers. The wallet's own payments are therefore read from the
// list of its transactions, which only its key can add to. Otherwise a payee could hide a payment, to be paid again.

async function fetchTransactions(wallet: EvmWallet): Promise<TransferRecord[]> {
  const network = networkOf(wallet);
  const [newest, own] = await Promise.all([
    readExplorerList(wallet, 'transactions', transactionsPage),
    readOwnTransactions(wallet),
  ]);
  // The wallet's own calls of contracts often transfer no coins.
  const rows = processEVMTransactions(network, newest).filter(
    ({ from, amount }) => amount !== '0' || from?.toLowerCase() === wallet.address.toLowerCase(),
  );
  return addMissing(rows, processEVMTransactions(network, own));
}

async function fetchTokensTransfers(wallet: EvmWallet, token: string): Promise<TransferRecord[]> {
  // Explorers list both directions only if the query has no `filter`: they refuse "to | from".
  const query = objToQueryString({ token, type: ETokenType.ERC20 });
  const [transfers, own] = await Promise.all([
    readExplorerList(wallet, `token-transfers?${query}`, tokenTransfersPage),
    readOwnTransactions(wallet),
  ]);
  const newest = transfers.map(processEVMTokenTransfer);
  const payments = newest[0] ? processTokenPayments(own, token, newest[0]) : [];
  return addMissing(newest, payments).filter(({ amount }) => amount !== '0');
}

const readOwnTransactions = (wallet: EvmWallet) =>
  readExplorerList(wallet, 'transactions?filter=from', transactionsPage);

/** Adds the payments that are not among the rows. Most are older, but the rows can be some seconds behind. */
const addMissing = (rows: TransferRecord[], payments: TransferRecord[]): TransferRecord[] =>
  [
    ...rows,
    ...payments.filter(({ transactionId }) =>
      rows.every((row) => row.transactionId !== transactionId),
    ),
  ].sort((a, b) => (b.timestamp ?? 0) - (a.timestamp ?? 0));
