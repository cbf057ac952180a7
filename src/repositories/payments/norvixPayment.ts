import type { ChainClient } from '@libs/chain-api/chainClient';
import { NodeClient, type PushResult, type SignedTransaction } from '@libs/chain-api/nodeClient';
import { RpcError, UnconfirmedError } from '@libs/chain-api/rpcError';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { wait } from '@/lib/wait';
import type { PaymentStatus, SignedPayment } from './payOnce';

const NOT_IN_HISTORY = 3040011;

/** A node's history can be behind its newest block, and that block can still be replaced. */
const UNTIL_FINAL_MS = 5 * 60_000;

const BLOCK_MS = 500;

/** The nodes with a history are some blocks behind the one that has taken the transaction. */
const UNTIL_KNOWN_MS = 3000;

const receiptOf = (id: string, block_num = 0): PushResult => ({
  transaction_id: id,
  processed: { id, block_num },
});

/** A packed transaction begins with the second at which it expires. */
const expirationOf = ({ buffer, byteOffset }: Uint8Array): number =>
  new DataView(buffer, byteOffset).getUint32(0, true) * 1000;

/** The ids of what services have taken. A payment that is the same to the byte is another one. */
const handedOver = new Set<string>();

/** A signed Norvix transaction. `handOver` is for one that a service takes to the chain. */
export function norvixPayment(
  { api, constants }: Pick<ChainClient, 'api' | 'constants'>,
  signed: SignedTransaction,
  handOver?: () => Promise<unknown>,
): SignedPayment<PushResult> {
  const id = bytesToHex(sha256(signed.serializedTransaction));
  const finalAt = expirationOf(signed.serializedTransaction) + UNTIL_FINAL_MS;

  /** @throws when the node does not tell */
  async function ask(node: string): Promise<PaymentStatus<PushResult>> {
    const rpc = new NodeClient([node], { chainId: constants.CHAIN_ID });
    // The time first: "not found" counts only if it is said after the transaction has expired.
    const { head_block_time } = await rpc.get_info();
    try {
      const found = await rpc.history_get_transaction(id);
      const isExecuted = found.id === id && found.traces?.length > 0;
      return isExecuted ? { is: 'accepted', receipt: receiptOf(id, found.block_num) } : open;
    } catch (error) {
      const isAbsent = error instanceof RpcError && error.code === NOT_IN_HISTORY;
      if (!isAbsent) throw error;
      return Date.parse(`${head_block_time}Z`) > finalAt ? { is: 'void' } : open;
    }
  }

  /** Nothing when no node tells. */
  async function askAll(): Promise<PaymentStatus<PushResult> | undefined> {
    const statuses = await Promise.all(
      constants.TRANSACTIONS_ENDPOINTS.map((node) => ask(node).catch(() => undefined)),
    );
    // One node that has it outweighs all that do not.
    const said = (is: string) => statuses.find((status) => status?.is === is);
    return said('accepted') ?? said('void') ?? said('open');
  }

  /**
   * A request can be delivered twice, and then the response to the second one arrives. A service
   * refuses that one in words of its own, so the chain is asked whether it has taken the first.
   */
  async function unlessRepeated(refusal: unknown): Promise<void> {
    if (refusal instanceof UnconfirmedError || handedOver.has(id)) throw refusal;
    const end = Date.now() + UNTIL_KNOWN_MS;
    let status = await askAll();
    while (status?.is !== 'accepted' && Date.now() < end) {
      await wait(BLOCK_MS);
      status = await askAll();
    }
    if (!status) throw new UnconfirmedError({ cause: refusal });
    if (status.is !== 'accepted') throw refusal;
  }

  return {
    async broadcast() {
      if (!handOver) return api.pushSignedTransaction(signed);
      await handOver().catch(unlessRepeated);
      handedOver.add(id);
      return receiptOf(id);
    },
    lookUp: async () => (await askAll()) ?? open,
  };
}

const open = { is: 'open' } as const;
