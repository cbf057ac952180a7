import type { ChainClient } from '@libs/chain-api/chainClient';
import {
  DUPLICATE,
  NodeClient,
  type PushResult,
  type SignedTransaction,
} from '@libs/chain-api/nodeClient';
import { RpcError } from '@libs/chain-api/rpcError';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import type { PaymentStatus, SignedPayment } from './payOnce';

const NOT_IN_HISTORY = 3040011;

/** A node's history can be behind its newest block, and that block can still be replaced. */
const UNTIL_FINAL_MS = 5 * 60_000;

const receiptOf = (id: string, block_num = 0): PushResult => ({
  transaction_id: id,
  processed: { id, block_num },
});

/** A packed transaction begins with the second at which it expires. */
const expirationOf = ({ buffer, byteOffset }: Uint8Array): number =>
  new DataView(buffer, byteOffset).getUint32(0, true) * 1000;

/** A signed Norvix transaction. `handOver` is for one that a service takes to the chain. */
export function norvixPayment(
  { api, constants }: Pick<ChainClient, 'api' | 'constants'>,
  signed: SignedTransaction,
  handOver?: () => Promise<unknown>,
): SignedPayment<PushResult> {
  const id = bytesToHex(sha256(signed.serializedTransaction));
  const finalAt = expirationOf(signed.serializedTransaction) + UNTIL_FINAL_MS;
  let broadcasts = 0;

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
      return isAbsent && Date.parse(`${head_block_time}Z`) > finalAt ? { is: 'void' } : open;
    }
  }

  return {
    async broadcast() {
      broadcasts += 1;
      try {
        if (!handOver) return await api.pushSignedTransaction(signed);
        await handOver();
        return receiptOf(id);
      } catch (error) {
        // At the first try a duplicate is an earlier payment that came out the same to the byte.
        const isKnown = error instanceof RpcError && error.code === DUPLICATE && broadcasts > 1;
        if (isKnown) return receiptOf(id);
        throw error;
      }
    },

    async lookUp() {
      const statuses = await Promise.all(
        constants.TRANSACTIONS_ENDPOINTS.map((node) => ask(node).catch(() => open)),
      );
      // One node that has it outweighs all that do not.
      const said = (is: string) => statuses.find((status) => status.is === is);
      return said('accepted') ?? said('void') ?? open;
    },
  };
}

const open = { is: 'open' } as const;
