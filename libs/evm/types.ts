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
}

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
  gasLimit: bigint;
  /** In wei: the whole limit at the highest price. */
  maxFee: bigint;
}
