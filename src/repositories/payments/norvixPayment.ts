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

/** A node's history can be behind its newest block, and that block can still be replaced. */
const UNTIL_FINAL_MS = 5 * 60_000;

const BLOCK_MS = 500;

/** A history is some blocks behind the node that has taken the transaction. */
const UNTIL_KNOWN_MS = 3000;

/** So far behind can all nodes be at once. */
const LATE_NODES_MS = 5000;

const receiptOf = (id: string, block_num = 0): PushResult => ({
  transaction_id: id,
  processed: { id, block_num },
});

const timeOf = ({ head_block_time }: ChainInfo): number => Date.parse(`${head_block_time}Z`);

/** A packed transaction begins with the second at which it expires. */
const expirationOf = ({ buffer, byteOffset }: Uint8Array): number =>
  new DataView(buffer, byteOffset).getUint32(0, true) * 1000;

/** What a node with a history knows of a transaction. */
interface Report {
  /** Present when the chain has executed it. */
  receipt?: PushResult;
  /** The time of the node's newest block, when its history does not contain the transaction. */
  absentAt?: number;
}

/** A signed Norvix transaction. `handOver` is for one that a service takes to the chain. */
export function norvixPayment(
  { api, rpc, constants }: Pick<ChainClient, 'api' | 'rpc' | 'constants'>,
  signed: SignedTransaction,
  handOver?: () => Promise<unknown>,
): SignedPayment<PushResult> {
  const id = bytesToHex(sha256(signed.serializedTransaction));
  const finalAt = expirationOf(signed.serializedTransaction) + UNTIL_FINAL_MS;
  let isRefused = false;

  /** @throws when the node does not tell */
  async function ask(node: string): Promise<Report> {
    const client = new NodeClient([node], { chainId: constants.CHAIN_ID });
    // The time first: the history is at least as new.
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

  /** One node that has it outweighs all that do not. */
  async function askAll() {
    const reports = await Promise.all(
      constants.TRANSACTIONS_ENDPOINTS.map((node) => ask(node).catch((): Report => ({}))),
    );
    const receipt = reports.find((report) => report.receipt)?.receipt;
    const isAbsentAfter = (time: number) => reports.some(({ absentAt = 0 }) => absentAt > time);
    return { receipt, isAbsentAfter };
  }

  /**
   * A request can be delivered twice, and then the response to the second one arrives. A service
   * refuses that one in words of its own, so the chain is asked whether it has taken the first. The
   * refusal is believed only when a history that has come past it does not contain the transaction.
   */
  async function unlessRepeated(refusal: unknown): Promise<void> {
    if (refusal instanceof UnconfirmedError) throw refusal;
    const now = Date.now();
    const newestBlock = await rpc.get_info().then(timeOf, () => Number.POSITIVE_INFINITY);
    // A little before the device's clock, it is rather the nodes that are late.
    const isLate = newestBlock < now && now - newestBlock < LATE_NODES_MS;
    const knownAt = (isLate ? now : newestBlock) + UNTIL_KNOWN_MS;
    while (Date.now() < now + LATE_NODES_MS + 2 * UNTIL_KNOWN_MS) {
      const { receipt, isAbsentAfter } = await askAll();
      if (receipt) return;
      isRefused = isAbsentAfter(knownAt);
      if (isRefused) throw refusal;
      await wait(BLOCK_MS);
    }
    throw new UnconfirmedError({ cause: refusal });
  }

  async function lookUp(): Promise<PaymentStatus<PushResult>> {
    const { receipt, isAbsentAfter } = await askAll();
    if (receipt) return { is: 'accepted', receipt };
    if (isRefused) return { is: 'void' };
    // One node alone could name any time, and have the payment made twice.
    const isFinal = isAbsentAfter(finalAt) && timeOf(await rpc.get_info()) > finalAt;
    return { is: isFinal ? 'void' : 'open' };
  }

  return {
    async broadcast() {
      if (!handOver) return api.pushSignedTransaction(signed);
      await handOver().catch(unlessRepeated);
      return receiptOf(id);
    },
    lookUp,
  };
}
