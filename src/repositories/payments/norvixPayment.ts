import type { ChainClient } from '@libs/chain-api/chainClient';
import {
  type ChainInfo,
  isRefusal,
  NodeClient,
  type PushResult,
  type SignedTransaction,
} from '@libs/chain-api/nodeClient';
import { RpcError, UnconfirmedError } from '@libs/chain-api/rpcError';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { wait } from '@/lib/wait';
import type { PaymentStatus, SignedPayment } from './payOnce';

const NOT_IN_HISTORY = 3040011;

/**
 * A transaction that is missing this long after its expiration was never executed. Before that, a history
 * can still lag, and a new block can still be replaced.
 */
const FINALITY_MS = 5 * 60_000;

/** How much later than the node that has executed a transaction the others usually know of it. */
const NODE_LAG_MS = 1000;
const MAX_NODE_LAG_MS = 5000;

/**
 * The ids of the payments that were reported as made. A site can request the very same transaction twice,
 * and the chain executes it only once.
 */
const madePayments = new Set<string>();

export const timeOf = ({ head_block_time }: ChainInfo): number => Date.parse(`${head_block_time}Z`);

/** Returns the expiration, with which a packed transaction begins, in milliseconds. */
export const expirationOf = ({ buffer, byteOffset }: Uint8Array): number =>
  new DataView(buffer, byteOffset).getUint32(0, true) * 1000;

/** The state of a transaction according to the history of one node. */
interface HistoryReport {
  /** The number of the block in which the chain has executed the transaction. */
  block?: number;
  /** The time of the node's newest block, if its history does not contain the transaction. */
  absentAt?: number;
}

/** The receipt of a payment. It contains the signed transaction, which can be that of an earlier press. */
export type NorvixReceipt = PushResult & SignedTransaction;

interface PaymentOptions {
  /** Hands the transaction to a service that broadcasts it, in place of the wallet. */
  broadcastByService?: () => Promise<unknown>;
  /** See `SignedPayment`. */
  isExclusive?: boolean;
  /** Is called when the nodes have accepted the transaction, and the user learns that it was made. */
  onMade?(): void;
}

/** Creates the payment for a signed Norvix transaction. */
export function norvixPayment(
  { api, rpc, constants }: Pick<ChainClient, 'api' | 'rpc' | 'constants'>,
  signed: SignedTransaction,
  { broadcastByService, isExclusive, onMade }: PaymentOptions = {},
): SignedPayment<NorvixReceipt> {
  const id = bytesToHex(sha256(signed.serializedTransaction));
  if (madePayments.has(id)) throw new Error('This transaction has already been executed.');
  const expiresAt = expirationOf(signed.serializedTransaction);
  /** Whether every broadcast was refused. After one without a response, a refusal proves nothing. */
  let isRefused = true;

  function noteAsMade(block_num = 0): NorvixReceipt {
    madePayments.add(id);
    onMade?.();
    return { ...signed, transaction_id: id, processed: { id, block_num } };
  }

  async function broadcast(): Promise<NorvixReceipt> {
    let block: number | undefined;
    try {
      if (broadcastByService) await broadcastByService();
      else block = (await api.pushSignedTransaction(signed)).processed.block_num;
    } catch (error) {
      const refusal = refusalIn(error);
      isRefused &&= refusal !== undefined;
      if (!isRefused) throw error;
      // The service could have refused the copy of a request that was delivered twice, and a silent node could have
      // executed the transaction. The other nodes know it a little later.
      const canBeExecuted = broadcastByService !== undefined || refusal !== error;
      if (canBeExecuted) await waitUntilKnown();
      throw refusal;
    }
    return noteAsMade(block);
  }

  /** Waits until the nodes know the transaction, unless they do not respond or need too long. */
  async function waitUntilKnown(): Promise<void> {
    for (let waited = 0; waited < MAX_NODE_LAG_MS; waited += NODE_LAG_MS) {
      const state = await rpc.findTransaction(signed).catch(() => undefined);
      if (!state || state === 'executed') return;
      await wait(NODE_LAG_MS);
    }
  }

  async function lookUp(): Promise<PaymentStatus<NorvixReceipt>> {
    // The histories are asked at the same time, so that the user waits for only one timeout if nothing responds.
    const reading = Promise.all(constants.TRANSACTIONS_ENDPOINTS.map(readHistory));
    const state = await rpc.findTransaction(signed).catch(() => undefined);
    if (state === 'executed') return { is: 'accepted', receipt: noteAsMade() };
    if (state === 'disputed') return { is: 'open' };
    if (state === 'unknown') return { is: isRefused ? 'refused' : 'open' };
    // Nodes forget a transaction when it expires, but the histories contain it.
    const reports = await reading;
    const blocks = reports.flatMap(({ block }) => block ?? []);
    const absentAt = reports.flatMap((report) => report.absentAt ?? []);
    // One history is not believed against another, nor while most of the others are silent. One that ends before the
    // expiration proves nothing.
    const denials = absentAt.filter((time) => time > expiresAt).length;
    if (blocks.length > denials) return { is: 'accepted', receipt: noteAsMade(blocks[0]) };
    if (denials <= constants.TRANSACTIONS_ENDPOINTS.length / 2) return { is: 'open' };
    // Another request confirms the time, because one node with a false time could cause a second payment.
    const finalAt = expiresAt + FINALITY_MS;
    const isFinal =
      absentAt.some((time) => time > finalAt) && timeOf(await rpc.get_info()) > finalAt;
    const isOver = isRefused && state === 'expired';
    return { is: isFinal || isOver ? 'void' : 'open' };
  }

  /** Returns an empty report if the node does not respond. */
  async function readHistory(node: string): Promise<HistoryReport> {
    const client = new NodeClient([node], { chainId: constants.CHAIN_ID });
    try {
      // The time is read first, so that the history is at least as new as this time.
      const time = timeOf(await client.get_info());
      const found = await client.history_get_transaction(id).catch((error) => {
        if (error instanceof RpcError && error.code === NOT_IN_HISTORY) return undefined;
        throw error;
      });
      if (!found) return { absentAt: time };
      const isExecuted = found.id === id && found.traces?.length > 0;
      return isExecuted ? { block: found.block_num } : {};
    } catch {
      return {};
    }
  }

  return { isExclusive, broadcast, lookUp };
}

/** Returns the refusal of a broadcast, also if another node did not respond. */
function refusalIn(error: unknown): unknown {
  if (!(error instanceof UnconfirmedError)) return error;
  return isRefusal(error.cause) ? error.cause : undefined;
}
