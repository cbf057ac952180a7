/** A whole number as peers write it in their requests: "0x5208", "21000" or 21000. */
export type EvmQuantity = string | number | bigint;

/** What is absent is filled in from the node. Amounts and prices are in wei. */
export interface EvmTransactionRequest {
  /** Ignored: the sender is always the wallet's own address. */
  from?: string;
  /** Absent when a contract is created. */
  to?: string;
  data?: string;
  value?: EvmQuantity;
  nonce?: EvmQuantity;
  gasLimit?: EvmQuantity;
  gasPrice?: EvmQuantity;
  /** The two prices of EIP-1559, which go before a gas price. */
  maxFeePerGas?: EvmQuantity;
  maxPriorityFeePerGas?: EvmQuantity;
}

/** In wei a unit of gas: the one price of older chains, or the two of EIP-1559. */
export type EvmGasPrice =
  { gasPrice: bigint } | { maxFeePerGas: bigint; maxPriorityFeePerGas?: bigint };

/** A transaction whose cost no node can change any more. */
export type PricedEvmTransaction = EvmTransactionRequest & { gasLimit: bigint } & (
    | { gasPrice: bigint }
    | { maxFeePerGas: bigint }
  );

/** EIP-712. The primary type follows from `types`. */
export interface EvmTypedData {
  domain: Record<string, unknown>;
  types: Record<string, { name: string; type: string }[]>;
  message: Record<string, unknown>;
  primaryType?: string;
}

/** Prices in wei a unit of gas. What the node does not offer is absent. */
export interface EvmFeeData {
  gasPrice?: bigint;
  /** The two prices of EIP-1559. */
  maxFeePerGas?: bigint;
  maxPriorityFeePerGas?: bigint;
  /** Only where code runs: for a token, or a recipient that is a contract. */
  gasLimit?: bigint;
}

export interface EvmFeeQuote {
  transaction: PricedEvmTransaction;
  /** In wei: the whole limit at the highest price. */
  maxFee: bigint;
}
