import { type EvmNode, EvmRefusalError } from '@libs/evm/evmNode';
import type { SignedEvmTransaction } from '@libs/evm/evmWallet';

/**
 * The nodes of a provider differ by some blocks, but never by this much. Within this time one node may know
 * that a nonce is used, while another one does not yet know by which transaction.
 */
export const MAX_LAG_MS = 5 * 60_000;

/** A signed transaction, and what the wallet has to remember about it. */
export interface TrackedTransaction extends SignedEvmTransaction {
  /** Whether a site has chosen the nonce. It can then be far ahead of the next free one. */
  isNonceFromSite: boolean;
  /** Names the token and the recipient. A site's transaction has no purpose. */
  purpose?: string;
  /** The value and the data. They tell whether payments with the same purpose have the same amount. */
  content: string;
  /** The time of the last repeated broadcast, until the user has been told of it. */
  rebroadcastAt?: number;
  /** The time at which a node first refused a repeated broadcast. */
  refusedSince?: number;
}

type State = 'mined' | 'pending';

/** Returns undefined if the node does not know the transaction. */
export async function findState(
  node: EvmNode,
  { hash }: SignedEvmTransaction,
): Promise<State | undefined> {
  type Found = { blockNumber?: string | null } | null;
  const found = await node.request<Found>('eth_getTransactionByHash', hash);
  if (!found) return undefined;
  return found.blockNumber ? 'mined' : 'pending';
}

/**
 * Returns the state of a transaction that a node had accepted. If the node does not know it any more, the
 * transaction is broadcast again.
 */
export async function findOrRebroadcast(
  node: EvmNode,
  transaction: TrackedTransaction,
): Promise<State | 'refused'> {
  const state = await findState(node, transaction);
  if (state) return state;
  try {
    await node.request('eth_sendRawTransaction', transaction.raw);
  } catch (error) {
    if (error instanceof EvmRefusalError) return stateAfterRefusal(error, transaction);
    // The node may have received the transaction although its response was lost.
    transaction.rebroadcastAt = Date.now();
    throw error;
  }
  transaction.rebroadcastAt = Date.now();
  return 'pending';
}

function stateAfterRefusal(
  refusal: EvmRefusalError,
  transaction: TrackedTransaction,
): State | 'refused' {
  // Even if another transaction with this nonce was mined instead, this one is no longer pending.
  if (isNonceUsed(refusal)) return 'mined';
  if (isAlreadyKnown(refusal)) return 'pending';
  if (isFeeTooLow(refusal)) return 'refused';
  // Any other refusal may come from a node that lags, or that knows a replacement.
  transaction.refusedSince ??= Date.now();
  return Date.now() - transaction.refusedSince > MAX_LAG_MS ? 'refused' : 'pending';
}

const isFeeTooLow = ({ message }: EvmRefusalError) =>
  /^transaction underpriced|block base fee/i.test(message);

/** Returns whether a node refuses a transaction because it already has it. */
export const isAlreadyKnown = ({ message }: EvmRefusalError) =>
  /already (known|imported)|^known transaction/i.test(message);

/** Returns whether a node refuses a transaction because one with this nonce has been mined. */
export const isNonceUsed = ({ message }: EvmRefusalError) => /nonce too low/i.test(message);
