import type { EvmWallet } from '@libs/evm/evmWallet';
import { findOrRebroadcast, type TrackedTransaction } from './evmTransactionState';

/** An address on one chain, with its latest transactions. */
export interface Sender {
  /** Resolves when the payment that holds the lock has been broadcast or has failed. */
  lock: Promise<void>;
  /** The last transaction that a node has accepted with each nonce. */
  accepted: Map<number, TrackedTransaction>;
}

/**
 * The senders by chain and address. They outlive the wallet objects, which are created at every switch of
 * account or network.
 */
const senders = new Map<string, Sender>();

export function senderOf({ node, address }: EvmWallet): Sender {
  const key = `${node.chainId} ${address}`;
  const sender = senders.get(key) ?? { lock: Promise.resolve(), accepted: new Map() };
  senders.set(key, sender);
  return sender;
}

/**
 * Waits until no other payment of the sender is between the choice of its nonce and its broadcast. Returns
 * the function that lets the next payment start.
 */
export async function acquireLock(sender: Sender): Promise<() => void> {
  const previous = sender.lock;
  let releaseLock = () => {};
  sender.lock = new Promise((resolve) => {
    releaseLock = resolve;
  });
  await previous;
  return releaseLock;
}

/**
 * Returns the nonce for a new transaction, and whether an earlier transaction is still pending.
 *
 * A provider has many nodes. Some lag by blocks, some do not count pending transactions, and any may drop a
 * transaction that it has accepted. So the nonce is the first one after all transactions that are mined,
 * pending or remembered here. If the node does not know a remembered transaction, that one is broadcast
 * again first: the same bytes are never executed twice, and no nonce stays unused.
 */
export async function findNonce({ node, address }: EvmWallet, { accepted }: Sender) {
  const [minedCount, countWithPending] = await Promise.all([
    node.getTransactionCount(address, 'latest'),
    node.getTransactionCount(address, 'pending'),
  ]);
  let nonce = Math.max(minedCount, countWithPending);
  let isPending = countWithPending > minedCount;
  const unsettled = [...accepted.values()]
    .filter((earlier) => earlier.nonce >= minedCount)
    .sort((a, b) => a.nonce - b.nonce);
  for (const earlier of unsettled) {
    // A site may have chosen a nonce beyond the next free one. The new transaction takes the free one.
    if (earlier.isNonceFromSite && earlier.nonce > nonce) continue;
    const state = await findOrRebroadcast(node, earlier);
    // The new transaction replaces the refused one.
    if (state === 'refused') break;
    isPending ||= state === 'pending';
    nonce = Math.max(nonce, earlier.nonce + 1);
  }
  return { nonce, isPending };
}
