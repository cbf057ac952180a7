import { utcTimestampToDate } from '@/lib/time';
import { appService } from '@/services/appService';
import { isEVMChain } from '@/services/networks/chainFamilies';
import { EVM_CHAINS_CONFIGS } from '@/services/networks/evmChains';
import { EVM_TOKENS_PRECISIONS } from '@/types/chains';
import type { TransferRecord } from '@/types/history';

// What the explorer of an EVM network tells of an address, as rows of a history.

interface Party {
  hash: string;
}

export interface ExplorerTransaction {
  from: Party;
  /** Absent when the transaction created a contract. */
  to?: Party | null;
  /** In wei. */
  value: string;
  timestamp: string;
  hash: string;
  tx_types?: string[] | null;
}

export interface ExplorerTokenTransfer {
  from: Party;
  to?: Party | null;
  total: { value: string; decimals: string | null };
  timestamp: string;
  tx_hash: string;
  token: { symbol: string; name: string; icon_url: string | null };
}

const millisecondsOf = (timestamp: string) => utcTimestampToDate(timestamp).getTime();

/** Transfers of the network's own coin. Those of tokens have a list of their own. */
export const processEVMTransactions = (page?: {
  items?: readonly ExplorerTransaction[] | null;
}): TransferRecord[] =>
  (page?.items ?? [])
    .filter(({ tx_types }) => !tx_types?.includes('token_transfer'))
    .map(processEVMTX);

export function processEVMTX({
  from,
  to,
  value: amount,
  timestamp,
  hash,
}: ExplorerTransaction): TransferRecord {
  const { chainName } = appService.wallet;
  if (!isEVMChain(chainName)) throw new Error(`${chainName} is no EVM network`);
  return {
    from: from.hash,
    to: to?.hash,
    amount,
    precision: EVM_TOKENS_PRECISIONS[chainName],
    timestamp: millisecondsOf(timestamp),
    symbol: EVM_CHAINS_CONFIGS[chainName].symbol,
    transactionId: hash,
  };
}

export function processEVMTokenTransfer({
  from,
  to,
  total,
  timestamp,
  tx_hash,
  token,
}: ExplorerTokenTransfer): TransferRecord {
  return {
    from: from.hash,
    to: to?.hash,
    amount: total.value,
    precision: Number.parseInt(total.decimals ?? '0', 10),
    name: token.name,
    avatar: token.icon_url ?? undefined,
    timestamp: millisecondsOf(timestamp),
    symbol: token.symbol,
    transactionId: tx_hash,
  };
}
