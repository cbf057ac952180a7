import { secp256k1 } from '@noble/curves/secp256k1.js';
import { hexToBytes } from '@noble/hashes/utils.js';
import { evmAddressOfPublicKey, isEvmAddress } from './address';
import { type EvmNode, TRANSFER_GAS, WrongChainError } from './evmNode';
import type {
  EvmFeeQuote,
  EvmGasPrice,
  EvmQuantity,
  EvmTransactionRequest,
  EvmTypedData,
} from './types';

export const loadEthers = () => import('./ethers');

/** A quote has this multiple of the L1 data fee, which varies with the fees on Ethereum. No signature limits it. */
export const DATA_FEE_MARGIN = 2n;

/**
 * The most gas that a transaction may have on Ethereum. Nodes also accept one that needs a whole block, but may never
 * have room for it. It would stay pending for ever, and the user could pay nobody.
 */
const MAX_GAS = 2n ** 24n;

export class InvalidAddressError extends Error {
  override name = 'InvalidAddressError';
  override message = 'Invalid address';
}

export interface SignedEvmTransaction {
  raw: string;
  hash: string;
}

/** The wallet of a private key on one chain. Creating it requires neither the network nor ethers. */
export class EvmWallet {
  readonly address: string;
  /** The uncompressed public key. */
  readonly publicKey: Uint8Array;
  /** This field is truly private, so that a wallet that is logged by mistake does not show the key. */
  readonly #privateKey: string;

  /** Expects a key of 64 hexadecimal digits, with or without "0x". */
  constructor(
    privateKey: string,
    readonly node: EvmNode,
  ) {
    const digits = /^(?:0x)?([0-9a-f]{64})$/i.exec(privateKey)?.[1];
    if (!digits || !secp256k1.utils.isValidSecretKey(hexToBytes(digits))) {
      throw new Error('Invalid Key');
    }
    this.#privateKey = `0x${digits}`;
    this.publicKey = secp256k1.getPublicKey(hexToBytes(digits), false);
    this.address = evmAddressOfPublicKey(this.publicKey);
  }

  private async signer() {
    const { Wallet } = await loadEthers();
    return new Wallet(this.#privateKey);
  }

  /** Signs a message as in EIP-191. */
  async signMessage(message: string | Uint8Array): Promise<string> {
    return (await this.signer()).signMessage(message);
  }

  /**
   * Signs data as in EIP-712.
   *
   * @throws WrongChainError if the signature would be valid on another chain
   */
  async signTypedData({ domain, types, message }: EvmTypedData): Promise<string> {
    const chainId = toBigInt(domain.chainId as EvmQuantity | undefined);
    if (chainId !== undefined && chainId !== BigInt(this.node.chainId)) {
      throw new WrongChainError(`The data are for chain ${chainId}, not ${this.node.chainId}`);
    }
    const { EIP712Domain: _, ...ownTypes } = types;
    return (await this.signer()).signTypedData(domain, ownTypes, message);
  }

  /**
   * Signs a transaction. An absent gas limit or price is read from the node. If the price is a single `gasPrice`, it is
   * a legacy transaction.
   */
  async signTransaction(
    request: EvmTransactionRequest & { nonce: number },
  ): Promise<SignedEvmTransaction> {
    const { node } = this;
    const { nonce } = request;
    const call = this.callOf(request);
    const [[gasLimit, price], , { keccak256 }] = await Promise.all([
      this.gasFor(request),
      node.verifyChain(),
      loadEthers(),
    ]);
    const type = 'gasPrice' in price ? 0 : 2;
    const transaction = { ...call, ...price, type, nonce, gasLimit, chainId: node.chainId };
    const raw = await (await this.signer()).signTransaction(transaction);
    return { raw, hash: keccak256(raw) };
  }

  /** Simulates the transaction on the node and returns the contract's result. */
  async simulate(request: EvmTransactionRequest): Promise<string> {
    return this.node.call({ ...this.callOf(request), gas: toBigInt(request.gasLimit) });
  }

  /** Returns the transaction with a fixed gas limit and gas price, and its fee. */
  async quoteFee(request: EvmTransactionRequest): Promise<EvmFeeQuote> {
    const [[gasLimit, price], dataFee] = await Promise.all([
      this.gasFor(request),
      this.node.getDataFee(request.data),
    ]);
    const gasFee = gasLimit * ('gasPrice' in price ? price.gasPrice : price.maxFeePerGas);
    const transaction = { ...request, ...price, gasLimit };
    return { transaction, gasFee, dataFee, maxFee: gasFee + DATA_FEE_MARGIN * dataFee };
  }

  private callOf({ to, data, value }: EvmTransactionRequest) {
    if (typeof to === 'string' && !isEvmAddress(to)) throw new InvalidAddressError();
    const from = this.address;
    // Some sites write null for an absent field.
    return { from, to: to ?? undefined, data: data ?? undefined, value: toBigInt(value) };
  }

  /** Returns the gas limit and price of the request, or those that the node suggests. */
  private async gasFor(
    request: EvmTransactionRequest,
  ): Promise<[gasLimit: bigint, price: EvmGasPrice]> {
    const [gasLimit, price] = await Promise.all([
      toBigInt(request.gasLimit) ?? this.node.estimateGasLimit(this.callOf(request)),
      gasPriceOf(request) ?? this.currentPrice(),
    ]);
    if (gasLimit > MAX_GAS) throw new Error('The transaction needs too much gas');
    if (gasLimit < leastGas(request)) throw new Error('The gas limit is too low');
    return [gasLimit, price];
  }

  private async currentPrice(): Promise<EvmGasPrice> {
    const price = gasPriceOf(await this.node.getFeeData());
    if (price) return price;
    throw new Error('Cannot calculate gas parameters');
  }
}

/**
 * Returns the gas that a transaction costs before any code runs. Nodes refuse one with a lower limit, but after its
 * broadcast the wallet could no longer say that it has failed.
 */
function leastGas({ data }: EvmTransactionRequest): bigint {
  const bytes = hexToBytes(data?.slice(2) ?? '');
  const costOfData = bytes.reduce((sum, byte) => sum + (byte === 0 ? 4 : 16), 0);
  return TRANSFER_GAS + BigInt(costOfData);
}

/**
 * Returns the gas price for a site's transaction. It is that of the user's own payments if the requested one is lower,
 * or more than twice as high. With a lower one the transaction could wait for days, and the user could pay nobody
 * meanwhile. What is paid beyond the usual price goes to whoever makes the block, who can share it with the site.
 */
export const gasPriceForSite = (requested: bigint, own: bigint): bigint =>
  requested >= own && requested <= 2n * own ? requested : own;

type Prices = Pick<EvmTransactionRequest, 'gasPrice' | 'maxFeePerGas' | 'maxPriorityFeePerGas'>;

function gasPriceOf(prices: Prices): EvmGasPrice | undefined {
  const maxFeePerGas = toBigInt(prices.maxFeePerGas);
  if (maxFeePerGas !== undefined) {
    return { maxFeePerGas, maxPriorityFeePerGas: toBigInt(prices.maxPriorityFeePerGas) };
  }
  const gasPrice = toBigInt(prices.gasPrice);
  return gasPrice === undefined ? undefined : { gasPrice };
}

/** Parses a quantity. Some sites write null for an absent one, and "0x" for zero. */
export function toBigInt(quantity: EvmQuantity | null | undefined): bigint | undefined {
  if (quantity === undefined || quantity === null) return undefined;
  if (quantity === '0x') return 0n;
  const isExact = typeof quantity !== 'number' || Number.isSafeInteger(quantity);
  if (isExact && /^(\d+|0x[0-9a-f]+)$/i.test(String(quantity))) return BigInt(quantity);
  throw new Error(`"${quantity}" is not a whole number`);
}
