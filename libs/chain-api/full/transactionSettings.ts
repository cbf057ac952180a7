/*
 * Prepares a transaction's header with two node requests in sequence, since the head block's
 * number determines which older block is referenced.
 */
import type { ChainClient } from '../chainClient';
import { blockReference } from '../transactionApi';
import type { PlainTransaction } from '../transactions';

export type TransactionSettings = Required<Omit<PlainTransaction, 'context_free_data'>>;

/** Returns an empty transaction that expires `expireSeconds` after its reference block. */
export async function generateTransactionSettings(
  { rpc }: ChainClient,
  expireSeconds = 3000,
  blocksBehind = 12,
  delay_sec = 0,
): Promise<TransactionSettings> {
  const { head_block_num } = await rpc.get_info();
  // A block behind the head is less likely to be dropped in a fork, which would invalidate the
  // reference.
  const { id, timestamp } = await rpc.get_block(head_block_num - blocksBehind);
  // Without the "Z", the timestamp would be parsed as local time.
  const end = new Date(Date.parse(`${timestamp}Z`) + expireSeconds * 1000);
  return {
    max_net_usage_words: 0,
    max_cpu_usage_ms: 0,
    delay_sec,
    context_free_actions: [],
    actions: [],
    transaction_extensions: [],
    expiration: end.toISOString().slice(0, 19),
    ...blockReference(id),
  };
}
