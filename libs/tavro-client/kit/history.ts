/** A token in an output or a transfer. All values are strings, as the indexer writes them. */
export interface TavroAsset {
  assetId: string;
  /** The amount in the asset's smallest unit. */
  amount: string;
  /** The number of decimals. */
  denomination: string;
  /** On the C-Chain an asset can have only a name. */
  symbol?: string;
  name?: string;
}

export const UtxoType = { TRANSFER: 'TRANSFER', STAKE: 'STAKE' } as const;

/** An amount that a transaction has given to new owners. */
export interface TavroUtxo {
  utxoId?: string;
  amount?: string;
  /** The addresses of the owners, without the letter of their chain. */
  addresses?: string[];
  utxoType?: (typeof UtxoType)[keyof typeof UtxoType];
  staked?: boolean;
  rewardType?: string;
  /** The chain on which the output can be spent. */
  consumedOnChainId?: string;
  /** On the P-Chain this is present beside `asset`. */
  assetId?: string;
  asset?: TavroAsset;
}

/** A transaction of the Tavro indexer, with times in Unix seconds. */
export interface TavroHistoryTx {
  txType: string;
  txHash: string;
  memo?: string;
  /** The time on the X-Chain and the C-Chain. */
  timestamp?: number;
  /** The time on the P-Chain. */
  blockTimestamp?: number;
  destinationChain?: string;
  nodeId?: string;
  startTimestamp?: number;
  endTimestamp?: number;
  estimatedReward?: string;
  rewardTx?: unknown;
  consumedUtxos?: TavroUtxo[];
  emittedUtxos?: TavroUtxo[];
  /** The amounts that an export has taken from the C-Chain. */
  evmInputs?: { fromAddress: string; asset: TavroAsset }[];
  /** The amounts that an import has brought to the C-Chain. */
  evmOutputs?: { toAddress: string; asset: TavroAsset }[];
}

// The indexer does not name the chain, which follows from the members of a row.
export const isCChainImportTransaction = (tx: TavroHistoryTx) => Boolean(tx.evmOutputs?.length);
export const isCChainExportTransaction = (tx: TavroHistoryTx) => Boolean(tx.evmInputs?.length);
export const isTransactionC = (tx: TavroHistoryTx) =>
  isCChainImportTransaction(tx) || isCChainExportTransaction(tx);
export const isTransactionP = (tx: TavroHistoryTx) => tx.blockTimestamp !== undefined;
export const isTransactionX = (tx: TavroHistoryTx) => !isTransactionC(tx) && !isTransactionP(tx);
export const isPChainEmittedUTXO = (utxo: TavroUtxo) => utxo.assetId !== undefined;

export const getTimestamp = (tx: TavroHistoryTx): number | undefined =>
  isTransactionX(tx) || isTransactionC(tx) ? tx.timestamp : tx.blockTimestamp;

/**
 * Removes the letter of the chain. The rest of a key's address is the same on the X-Chain and the P-Chain.
 */
export const withoutChain = (address: string): string => address.split('-')[1] ?? address;

/**
 * Returns a function that tells whether the wallet is the only owner of an output. One with several owners is no
 * payment, because its sender can take it back.
 */
export function createOwnershipCheck(own: readonly string[]): (utxo: TavroUtxo) => boolean {
  // A stranger's transactions can have thousands of outputs.
  const ownAddresses = new Set(own.map(withoutChain));
  return ({ addresses: [owner = '', ...others] = [] }) =>
    others.length === 0 && ownAddresses.has(withoutChain(owner));
}

/**
 * Removes duplicate transactions of the indexer, which is also called Glacier. Its responses for several
 * addresses can contain a transaction more than once.
 */
export const filterDuplicateGlacierTxs = (txs: readonly TavroHistoryTx[]): TavroHistoryTx[] => [
  ...new Map(txs.map((tx) => [tx.txHash, tx])).values(),
];

/** Sorts the transactions, newest first. */
export const sortGlacierTxs = (txs: readonly TavroHistoryTx[]): TavroHistoryTx[] =>
  [...txs].sort((a, b) => (getTimestamp(b) ?? 0) - (getTimestamp(a) ?? 0));
