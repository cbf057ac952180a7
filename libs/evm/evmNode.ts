import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import type { EvmFeeData } from './types';

const TIMEOUT_MS = 10_000;
/** The tip in wei for nodes that suggest none. */
const DEFAULT_PRIORITY_FEE = 1_000_000_000n;
/** With these error codes, such as "limit exceeded", the node has not refused the request itself. */
const BUSY_CODES: readonly unknown[] = [-32603, -32005, -32002, 429];

/** The node has read the request and refused it. The message is the node's own. */
export class EvmRefusalError extends Error {
  override name = 'EvmRefusalError';

  constructor(
    message: string,
    /** The method without its prefix, such as "estimateGas". */
    readonly action: string,
    /** The data with which a contract has reverted, in hexadecimal. */
    readonly data?: unknown,
  ) {
    super(message);
  }
}

/** There was no readable response. The request may have been executed or not. */
export class EvmNetworkError extends Error {
  override name = 'EvmNetworkError';
  readonly code = 'NETWORK_ERROR';
}

export class WrongChainError extends Error {
  override name = 'WrongChainError';
}

export interface EvmCall {
  from: string;
  to?: string;
  data?: string;
  value?: bigint;
  gas?: bigint;
  gasPrice?: bigint;
}

/** The nodes of a provider differ by some blocks, but never by this many. */
const MAX_LAG_BLOCKS = 32;

/** The contract of Optimism and similar networks that knows the L1 data fee. */
const GAS_PRICE_ORACLE = '0x420000000000000000000000000000000000000f';
/** The selector of `getL1Fee(bytes)`, whose parameter is an unsigned transaction */
const DATA_FEE_SELECTOR = '0x49948e0e';
/** Stands for the other fields of a transaction, which are shorter. */
const FIELDS_BESIDE_DATA = 'ff'.repeat(100);

const encodeWord = (value: number) => value.toString(16).padStart(64, '0');

/** The gas of a plain transfer, which is always the same. */
export const TRANSFER_GAS = 21_000n;

export const toQuantity = (value: bigint | number): string => `0x${value.toString(16)}`;

/** The JSON-RPC client of one chain. */
export class EvmNode {
  constructor(
    private readonly url: string,
    /** The id of the chain for which the wallet signs. The node must serve this chain. */
    readonly chainId: number,
    /** Whether the chain charges for storing a transaction on Ethereum, in addition to the gas. */
    private readonly hasDataFee = false,
  ) {}

  /** @throws EvmRefusalError or EvmNetworkError */
  async request<Result = unknown>(method: string, ...params: unknown[]): Promise<Result> {
    const { result, error } = await this.post(method, params);
    if (error && !BUSY_CODES.includes(error.code)) {
      const action = method.replace(/^eth_/, '');
      throw new EvmRefusalError(String(error.message ?? ''), action, error.data);
    }
    if (error || result === undefined) {
      throw new EvmNetworkError(`No result for ${method}`, { cause: error });
    }
    return result as Result;
  }

  private async post(
    method: string,
    params: unknown[],
  ): Promise<{ result?: unknown; error?: { code?: number; message?: string; data?: unknown } }> {
    const response = await fetchWithTimeout(this.url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ jsonrpc: '2.0', id: 1, method, params }),
      timeout: TIMEOUT_MS,
      // A payment reads up to nine values after the PIN, and one lost response would end it.
      isRead: !method.startsWith('eth_send'),
    }).catch((error: Error) => {
      // The error may contain the URL, and with it the provider's API key.
      const cause = new Error(String(error).replaceAll(this.url, 'the node'));
      throw new EvmNetworkError('The node cannot be reached', { cause });
    });
    try {
      // Some providers send refusals with status 400.
      if (response.ok || response.status === 400) return JSON.parse(response.text) ?? {};
    } catch {}
    throw new EvmNetworkError(`The node's response cannot be read (HTTP ${response.status})`);
  }

  private async quantity(method: string, ...params: unknown[]): Promise<bigint> {
    return parseQuantity(await this.request(method, ...params));
  }

  /** @throws WrongChainError when the node serves another chain */
  async verifyChain(): Promise<void> {
    const found = await this.quantity('eth_chainId');
    if (found !== BigInt(this.chainId)) {
      throw new WrongChainError(`The node serves chain ${found}, not ${this.chainId}`);
    }
  }

  async getBalance(address: string): Promise<bigint> {
    const [, balance] = await Promise.all([
      this.verifyChain(),
      this.quantity('eth_getBalance', address, 'latest'),
    ]);
    return balance;
  }

  async getTransactionCount(address: string, block: string): Promise<number> {
    return Number(await this.quantity('eth_getTransactionCount', address, block));
  }

  /** Returns the number of transactions that every node of the provider must know by now. */
  async getSettledCount(address: string): Promise<number> {
    const head = Number(await this.quantity('eth_blockNumber'));
    return this.getTransactionCount(address, toQuantity(Math.max(0, head - MAX_LAG_BLOCKS)));
  }

  getGasPrice(): Promise<bigint> {
    return this.quantity('eth_gasPrice');
  }

  /** Returns undefined on a chain without EIP-1559. */
  async getBaseFee(): Promise<bigint | undefined> {
    type Block = { baseFeePerGas?: string | null } | null;
    const block = await this.request<Block>('eth_getBlockByNumber', 'latest', false);
    return block?.baseFeePerGas ? parseQuantity(block.baseFeePerGas) : undefined;
  }

  async getFeeData(): Promise<EvmFeeData> {
    const [baseFee, gasPrice, tip = DEFAULT_PRIORITY_FEE] = await Promise.all([
      this.getBaseFee(),
      this.getGasPrice().catch(undefinedIfRefused),
      this.quantity('eth_maxPriorityFeePerGas').catch(undefinedIfRefused),
    ]);
    if (baseFee === undefined) return { gasPrice };
    // A payment whose price is below the base fee waits, and holds back the user's next payments. The base fee rises
    // by up to an eighth with each block, so a single price gets a margin, and the other one is doubled.
    return {
      gasPrice: gasPrice && gasPrice + baseFee / 4n,
      maxFeePerGas: 2n * baseFee + tip,
      maxPriorityFeePerGas: tip,
    };
  }

  /**
   * Returns the current L1 data fee, or 0 if the chain lacks the contract that knows it: payments must remain possible
   * there. `data` is the call data in hexadecimal.
   */
  async getDataFee(data = '0x'): Promise<bigint> {
    if (!this.hasDataFee) return 0n;
    const transaction = data.slice(2) + FIELDS_BESIDE_DATA;
    const padding = encodeWord(0);
    const parameter = encodeWord(32) + encodeWord(transaction.length / 2) + transaction + padding;
    const call = { to: GAS_PRICE_ORACLE, data: DATA_FEE_SELECTOR + parameter };
    const fee = await this.request('eth_call', call, 'latest').catch(undefinedIfRefused);
    return fee && fee !== '0x' ? parseQuantity(fee) : 0n;
  }

  /**
   * Returns the gas limit to sign. A call of a contract gets a margin, because it may need more gas by the
   * time it is mined: a transfer of a token needs 17,100 more if its recipient has emptied the address
   * meanwhile. Unused gas costs nothing.
   */
  async estimateGasLimit(call: EvmCall): Promise<bigint> {
    const gas = await this.quantity('eth_estimateGas', encodeCall(call));
    return gas === TRANSFER_GAS ? gas : gas + gas / 4n + 20_000n;
  }

  /** Returns the result of a call in hexadecimal, without changing anything on the chain. */
  call(call: EvmCall): Promise<string> {
    return this.request('eth_call', encodeCall(call), 'latest');
  }

  async isContract(address: string): Promise<boolean> {
    return (await this.request('eth_getCode', address, 'latest')) !== '0x';
  }
}

/** Nodes refuse methods that they do not support. */
function undefinedIfRefused(error: unknown): undefined {
  if (!(error instanceof EvmRefusalError)) throw error;
}

function parseQuantity(value: unknown): bigint {
  if (typeof value === 'string' && /^0x[0-9a-f]{1,64}$/i.test(value)) return BigInt(value);
  throw new EvmNetworkError('The response of the node is not a number');
}

const encodeCall = ({ from, to, data, value, gas, gasPrice }: EvmCall) => ({
  from,
  to,
  data,
  ...(value !== undefined && { value: toQuantity(value) }),
  ...(gas !== undefined && { gas: toQuantity(gas) }),
  ...(gasPrice !== undefined && { gasPrice: toQuantity(gasPrice) }),
});
