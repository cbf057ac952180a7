import { utcTimestampToDate } from '@/lib/time';
import { EVM_TOKENS_PRECISIONS, type EvmChainConfig } from '@/types/chains';
import type { TransferRecord } from '@/types/history';
import { decodeTransfer } from './erc20Transfer';
import type { ExplorerTokenTransfer, ExplorerTransaction } from './explorerResponses';

// Converts the responses of an EVM explorer to the rows of a history.

const millisecondsOf = (timestamp: string) => utcTimestampToDate(timestamp).getTime();

type MinedTransaction = ExplorerTransaction & { timestamp: string };

/**
 * A pending or failed transaction has a value too, but has not transferred it. If the explorer does not report
 * the status, a transaction with a timestamp counts as executed.
 */
const isExecuted = (item: ExplorerTransaction): item is MinedTransaction =>
  Boolean(item.timestamp) && (item.status === 'ok' || item.status === undefined);

/** A payment in the network's coin can move tokens too, if its recipient is a contract that sends some back. */
const movesOnlyTokens = ({ value, transaction_types, tx_types }: ExplorerTransaction) =>
  BigInt(value) === 0n && (transaction_types ?? tx_types)?.includes('token_transfer');

/** Returns the transfers of the network's own coin. Those of tokens are in another list. */
export const processEVMTransactions = (
  network: EvmChainConfig,
  transactions: readonly ExplorerTransaction[],
): TransferRecord[] =>
  transactions
    .filter(isExecuted)
    .filter((item) => !movesOnlyTokens(item))
    .map((item) => processEVMTX(network, item));

function processEVMTX(
  { name, symbol }: EvmChainConfig,
  { from, to, value: amount, timestamp, hash }: MinedTransaction,
): TransferRecord {
  return {
    from: from.hash,
    to: to?.hash,
    amount,
    precision: EVM_TOKENS_PRECISIONS[name],
    timestamp: millisecondsOf(timestamp),
    symbol,
    transactionId: hash,
  };
}

/**
 * Returns the payments with a token among the wallet's own transactions. `transfer` is any transfer of this
 * token, from which the token's name and decimals are taken.
 */
export const processTokenPayments = (
  transactions: readonly ExplorerTransaction[],
  token: string,
  transfer: TransferRecord,
): TransferRecord[] =>
  transactions
    .filter(isExecuted)
    .filter((item) => movesOnlyTokens(item) && item.to?.hash.toLowerCase() === token.toLowerCase())
    .flatMap(({ from, raw_input = '', timestamp, hash }) => {
      const payment = decodeTransfer(raw_input);
      if (!payment) return [];
      return {
        ...transfer,
        from: from.hash,
        to: payment.recipient,
        amount: String(payment.amount),
        timestamp: millisecondsOf(timestamp),
        transactionId: hash,
      };
    });

export function processEVMTokenTransfer({
  from,
  to,
  total,
  timestamp,
  transaction_hash,
  tx_hash,
  token,
}: ExplorerTokenTransfer): TransferRecord {
  return {
    from: from.hash,
    to: to?.hash,
    amount: total.value,
    precision: Number.parseInt(total.decimals ?? '0', 10),
    name: token.name,
    avatar: token.icon_url,
    timestamp: millisecondsOf(timestamp),
    symbol: token.symbol,
    transactionId: transaction_hash ?? tx_hash ?? '',
  };
}
