import type { ChainClient } from '@libs/chain-api/chainClient';
import {
  type ChainInfo,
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

const BLOCK_INTERVAL_MS = 500;

/** A history lags some blocks behind the node that has accepted the transaction. */
const HISTORY_LAG_MS = 3000;

/** All nodes together can lag this much. */
const MAX_NODE_LAG_MS = 5000;

const receiptOf = (id: string, block_num = 0): PushResult => ({
  transaction_id: id,
  processed: { id, block_num },
});

const timeOf = ({ head_block_time }: ChainInfo): number => Date.parse(`${head_block_time}Z`);

/** Returns the expiration, with which a packed transaction begins, in milliseconds. */
const expirationOf = ({ buffer, byteOffset }: Uint8Array): number =>
  new DataView(buffer, byteOffset).getUint32(0, true) * 1000;

/** The state of a transaction according to the history of one node. */
interface HistoryReport {
  /** The receipt is present if the chain has executed the transaction. */
  receipt?: PushResult;
  /** The time of the node's newest block, if its history does not contain the transaction. */
  absentAt?: number;
}

/**
 * Creates the payment for a signed Norvix transaction. If a service broadcasts it and not the wallet,
 * `broadcastByService` calls that service.
 */
export function norvixPayment(
  { api, rpc, constants }: Pick<ChainClient, 'api' | 'rpc' | 'constants'>,
  signed: SignedTransaction,
  broadcastByService?: () => Promise<unknown>,
): SignedPayment<PushResult> {
  const id = bytesToHex(sha256(signed.serializedTransaction));
  const finalAt = expirationOf(signed.serializedTransaction) + FINALITY_MS;
  let isRefused = false;

  /** @throws if the node does not respond */
  async function readHistory(node: string): Promise<HistoryReport> {
    const client = new NodeClient([node], { chainId: constants.CHAIN_ID });
    // The time is read first, so that the history is at least as new as this time.
    const time = timeOf(await client.get_info());
    try {
      const found = await client.history_get_transaction(id);
      const isExecuted = found.id === id && found.traces?.length > 0;
      return isExecuted ? { receipt: receiptOf(id, found.block_num) } : {};
    } catch (error) {
      const isAbsent = error instanceof RpcError && error.code === NOT_IN_HISTORY;
      if (!isAbsent) throw error;
      return { absentAt: time };
    }
  }

  /** Reads the histories of all nodes. One that contains the transaction outweighs all that do not. */
  async function readAllHistories() {
    const reports = await Promise.all(
      constants.TRANSACTIONS_ENDPOINTS.map((node) =>
        readHistory(node).catch((): HistoryReport => ({})),
      ),
    );
    const receipt = reports.find((report) => report.receipt)?.receipt;
    /** Returns whether a history without the transaction contains blocks from after this time. */
    const isAbsentAfter = (time: number) => reports.some(({ absentAt = 0 }) => absentAt > time);
    return { receipt, isAbsentAfter };
  }

  /**
   * Throws the refusal of a service, unless the chain has executed the transaction. A request can be
   * delivered twice. The service then refuses the second copy, and only this response may arrive. So the
   * refusal is believed only if a history that is recent enough does not contain the transaction.
   */
  async function throwUnlessExecuted(refusal: unknown): Promise<void> {
    if (refusal instanceof UnconfirmedError) throw refusal;
    const now = Date.now();
    const newestBlock = await rpc.get_info().then(timeOf, () => Number.POSITIVE_INFINITY);
    // If the newest block is a little older than the device's clock, the nodes probably lag. With any other
    // difference the clock is probably wrong.
    const isLagging = newestBlock < now && now - newestBlock < MAX_NODE_LAG_MS;
    // A history that contains later blocks than this would also contain the transaction.
    const knownAt = (isLagging ? now : newestBlock) + HISTORY_LAG_MS;
    while (Date.now() < now + MAX_NODE_LAG_MS + 2 * HISTORY_LAG_MS) {
      const { receipt, isAbsentAfter } = await readAllHistories();
      if (receipt) return;
      isRefused = isAbsentAfter(knownAt);
      if (isRefused) throw refusal;
      await wait(BLOCK_INTERVAL_MS);
    }
    throw new UnconfirmedError({ cause: refusal });
  }

  async function lookUp(): Promise<PaymentStatus<PushResult>> {
    const { receipt, isAbsentAfter } = await readAllHistories();
    if (receipt) return { is: 'accepted', receipt };
    if (isRefused) return { is: 'void' };
    // Another request confirms the time, because one node with a false time could cause a second payment.
    const isFinal = isAbsentAfter(finalAt) && timeOf(await rpc.get_info()) > finalAt;
    return { is: isFinal ? 'void' : 'open' };
  }

  return {
    async broadcast() {
      if (!broadcastByService) return api.pushSignedTransaction(signed);
      await broadcastByService().catch(throwUnlessExecuted);
      return receiptOf(id);
    },
    lookUp,
  };
}
