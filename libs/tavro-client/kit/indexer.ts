import { filterDuplicateGlacierTxs, sortGlacierTxs, type TavroHistoryTx } from './history';
import { fetchJson } from './http';
import type { TavroNetwork } from './network';
import { historyResponse, parseResponse } from './responses';

export const Network = { MAINNET: 'mainnet', TESTNET: 'pelko' } as const;
export const BlockchainId = { X_CHAIN: 'x-chain', P_CHAIN: 'p-chain', C_CHAIN: 'c-chain' } as const;
export const SortOrder = { DESC: 'desc' } as const;

export interface HistoryQuery {
  addresses: string[];
  network: (typeof Network)[keyof typeof Network];
  blockchainId: (typeof BlockchainId)[keyof typeof BlockchainId];
  pageSize: number;
  sortOrder: typeof SortOrder.DESC;
}

/** With more addresses the URL would be too long. */
const ADDRESSES_PER_REQUEST = 64;

/** Returns at most `limit` transactions, newest first. */
export async function getTransactionsForAddresses(
  { urls }: TavroNetwork,
  query: HistoryQuery,
  limit: number,
): Promise<TavroHistoryTx[]> {
  const requests: Promise<TavroHistoryTx[]>[] = [];
  for (let start = 0; start < query.addresses.length; start += ADDRESSES_PER_REQUEST) {
    const addresses = query.addresses.slice(start, start + ADDRESSES_PER_REQUEST);
    requests.push(readPages(urls.indexer, { ...query, addresses }, limit));
  }
  const transactions = (await Promise.all(requests)).flat();
  return sortGlacierTxs(filterDuplicateGlacierTxs(transactions)).slice(0, limit);
}

async function readPages(indexer: string, query: HistoryQuery, limit: number) {
  const { addresses, pageSize, ...rest } = query;
  const params = new URLSearchParams({
    ...rest,
    addresses: addresses.join(),
    pageSize: String(pageSize),
  });
  const transactions: TavroHistoryTx[] = [];
  for (let requested = 0; requested < limit; requested += pageSize) {
    const page = parseResponse(
      historyResponse,
      await fetchJson(`${indexer}/transactions?${params}`),
    );
    transactions.push(...page.transactions);
    if (!page.nextPageToken) break;
    params.set('pageToken', page.nextPageToken);
  }
  return transactions;
}
