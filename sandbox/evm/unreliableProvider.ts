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
  /** The methods whose requests reach the outdated node. An empty list means all methods. */
  methods: string[];
}

/**
 * A public provider has many nodes behind one URL, and some are not up to date. This class simulates
 * them, and sits between the wallet and the real node. An outdated node does not know the newest blocks,
 * does not count pending transactions, and accepts a transaction whose nonce has been used in a block that
 * it does not know.
 */
export class UnreliableProvider {
  lag?: Lag;
  /** How many of the next transactions are accepted and then dropped. */
  drops = 0;

  /** `post` sends a request to the real node. */
  constructor(private readonly post: (request: RpcRequest) => Promise<unknown>) {}

  /** Returns the response of an outdated node, or undefined if the request is for the real node. */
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
    const head = Math.max(0, (await this.callForNumber('eth_blockNumber')) - lag.blocks);
    if (isBroadcast) return (await this.isNonceUsedSince(head, raw)) ? accepted() : undefined;
    if (method === 'eth_blockNumber') return { jsonrpc: '2.0', id, result: toQuantity(head) };
    const isNewest = (param: unknown) => param === 'latest' || param === 'pending';
    const outdatedParams = params.map((param) => (isNewest(param) ? toQuantity(head) : param));
    const response = await this.post({ id, method, params: outdatedParams });
    return isFromLaterBlock(response, head) ? { jsonrpc: '2.0', id, result: null } : response;
  }

  /** Tells whether the transaction's nonce was unused at block `head` and has been used since. */
  private async isNonceUsedSince(head: number, raw: string): Promise<boolean> {
    const { Transaction } = await import('ethers');
    const { from, nonce } = Transaction.from(raw);
    const count = (block: string) => this.callForNumber('eth_getTransactionCount', from, block);
    return (await count(toQuantity(head))) <= nonce && nonce < (await count('latest'));
  }

  private async callForNumber(method: string, ...params: unknown[]): Promise<number> {
    const { result } = (await this.post({ id: 1, method, params })) as { result: string };
    return Number(result);
  }
}

const hashOf = (raw: string) => `0x${bytesToHex(keccak_256(hexToBytes(raw.slice(2))))}`;

/** Tells whether a response is a transaction or a receipt from a block after `head`. */
function isFromLaterBlock(response: unknown, head: number): boolean {
  const { result } = response as { result?: { blockNumber?: string | null } | null };
  return Number(result?.blockNumber ?? 0) > head;
}
