import { toQuantity } from '@libs/evm/evmNode';
import { keccak_256 } from '@noble/hashes/sha3.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';

interface RpcRequest {
  id?: unknown;
  method: string;
  params?: unknown[];
}

interface Lag {
  blocks: number;
  /** The methods whose requests meet the node that lags; all of them when there are none. */
  methods: string[];
}

/**
 * A public provider is many nodes behind one URL. This one stands between the wallet and the real node
 * and plays those that are not up to date: they know neither the newest blocks nor what waits for the
 * next one, and take transactions that can no longer be executed.
 */
export class UnevenProvider {
  lag?: Lag;
  /** So many transactions are accepted and then dropped. */
  drops = 0;

  /** `post` reaches the real node. */
  constructor(private readonly post: (request: RpcRequest) => Promise<unknown>) {}

  /** The response of another node than the real one; nothing when that one is met. */
  async respond({ id, method, params = [] }: RpcRequest): Promise<unknown> {
    const isBroadcast = method === 'eth_sendRawTransaction';
    const raw = String(params[0]);
    const accepted = () => ({ jsonrpc: '2.0', id, result: hashOf(raw) });
    if (isBroadcast && this.drops > 0) {
      this.drops--;
      return accepted();
    }
    const { lag } = this;
    if (!lag || (lag.methods.length > 0 && !lag.methods.includes(method))) return undefined;
    const head = Math.max(0, (await this.ask('eth_blockNumber')) - lag.blocks);
    if (isBroadcast) return (await this.isUsedSince(head, raw)) ? accepted() : undefined;
    if (method === 'eth_blockNumber') return { jsonrpc: '2.0', id, result: toQuantity(head) };
    const isNewest = (param: unknown) => param === 'latest' || param === 'pending';
    const own = params.map((param) => (isNewest(param) ? toQuantity(head) : param));
    const response = await this.post({ id, method, params: own });
    return isAfter(head, response) ? { jsonrpc: '2.0', id, result: null } : response;
  }

  /** Whether the transaction's nonce was still free at that block, and is no more. */
  private async isUsedSince(head: number, raw: string): Promise<boolean> {
    const { Transaction } = await import('ethers');
    const { from, nonce } = Transaction.from(raw);
    const count = (block: string) => this.ask('eth_getTransactionCount', from, block);
    return (await count(toQuantity(head))) <= nonce && nonce < (await count('latest'));
  }

  private async ask(method: string, ...params: unknown[]): Promise<number> {
    const { result } = (await this.post({ id: 1, method, params })) as { result: string };
    return Number(result);
  }
}

const hashOf = (raw: string) => `0x${bytesToHex(keccak_256(hexToBytes(raw.slice(2))))}`;

/** Of a transaction or a receipt. Nothing else names the block that it is in. */
function isAfter(head: number, response: unknown): boolean {
  const { result } = response as { result?: { blockNumber?: string | null } | null };
  return Number(result?.blockNumber ?? 0) > head;
}
