/** An integer as sites write it in their requests: "0x5208", "21000" or 21000. */
export type EvmQuantity = string | number | bigint;

/** A requested transaction. Absent fields are read from the node. Amounts and prices are in wei. */
export interface EvmTransactionRequest {
  /** This is ignored: the sender is always the wallet's own address. */
  from?: string;
  /** The recipient or the contract. It is absent when a contract is created. */
  to?: string;
  data?: string;
  value?: EvmQuantity;
  nonce?: EvmQuantity;
  gasLimit?: EvmQuantity;
  gasPrice?: EvmQuantity;
  /** The two prices of EIP-1559, which take precedence over a gas price. */
  maxFeePerGas?: EvmQuantity;
  maxPriorityFeePerGas?: EvmQuantity;
}

/** The price per unit of gas in wei: a single one on older chains, or the two of EIP-1559. */
export type EvmGasPrice =
  { gasPrice: bigint } | { maxFeePerGas: bigint; maxPriorityFeePerGas?: bigint };

/** A transaction whose cost no node can change any more. */
export type PricedEvmTransaction = EvmTransactionRequest & { gasLimit: bigint } & (
    | { gasPrice: bigint }
    | { maxFeePerGas: bigint }
  );

/** Data for a signature as in EIP-712. */
export interface EvmTypedData {
  domain: Record<string, unknown>;
  types: Record<string, { name: string; type: string }[]>;
  message: Record<string, unknown>;
  /** The signer ignores this field, and signs the type that no other type uses. */
  primaryType?: string;
}

/** Prices per unit of gas in wei. Those that the node does not offer are absent. */
export interface EvmFeeData {
  gasPrice?: bigint;
  /** The two prices of EIP-1559. */
  maxFeePerGas?: bigint;
  maxPriorityFeePerGas?: bigint;
  /** The limit is present only if code runs, that is for a token or if the recipient is a contract. */
  gasLimit?: bigint;
  /** An estimate of what the network charges in addition to the gas, in wei. */
  dataFee?: bigint;
}

export interface EvmFeeQuote {
  transaction: PricedEvmTransaction;
  /** The whole gas limit at the highest price, in wei. */
  gasFee: bigint;
  /** What the network charges now in addition to the gas, in wei. */
  dataFee: bigint;
  /** The highest fee to expect, in wei. */
  maxFee: bigint;
  /** The contract that the transaction calls, as far as it is a token. */
  token?: EvmToken;
}

export interface EvmToken {
  symbol: string;
  decimals: bigint;
}
