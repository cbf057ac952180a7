/** A token that an output or a transfer holds; all values are texts, as the indexer writes them. */
export interface TavroAsset {
  assetId: string;
  /** In the asset's smallest unit. */
  amount: string;
  /** Number of decimals. */
  denomination: string;
  symbol: string;
  name?: string;
}

export const UtxoType = { TRANSFER: 'TRANSFER', STAKE: 'STAKE' } as const;

/** An amount that a transaction gave to its new owners. */
export interface TavroUtxo {
  utxoId?: string;
  amount?: string;
  /** Without the letter of their chain. */
  addresses?: string[];
  utxoType?: (typeof UtxoType)[keyof typeof UtxoType];
  staked?: boolean;
  rewardType?: string;
  /** Where it can be spent. */
  consumedOnChainId?: string;
  /** On the P-Chain, beside `asset`. */
  assetId?: string;
  asset?: TavroAsset;
}

/** A transaction of the Tavro indexer; times in Unix seconds. */
export interface TavroHistoryTx {
  txType: string;
  txHash: string;
  memo?: string;
  /** X- and C-Chain. */
  timestamp?: number;
  /** P-Chain. */
  blockTimestamp?: number;
  destinationChain?: string;
  nodeId?: string;
  startTimestamp?: number;
  endTimestamp?: number;
  estimatedReward?: string;
  rewardTx?: unknown;
  consumedUtxos?: TavroUtxo[];
  emittedUtxos?: TavroUtxo[];
  /** What an export took from the C-Chain. */
  evmInputs?: { fromAddress: string; asset: TavroAsset }[];
  /** What an import brought to the C-Chain. */
  evmOutputs?: { toAddress: string; asset: TavroAsset }[];
}

// The indexer names no chain: the members of a row tell it.
export const isCChainImportTransaction = (tx: TavroHistoryTx) => Boolean(tx.evmOutputs?.length);
export const isCChainExportTransaction = (tx: TavroHistoryTx) => Boolean(tx.evmInputs?.length);
export const isTransactionC = (tx: TavroHistoryTx) =>
  isCChainImportTransaction(tx) || isCChainExportTransaction(tx);
export const isTransactionP = (tx: TavroHistoryTx) => tx.blockTimestamp !== undefined;
export const isTransactionX = (tx: TavroHistoryTx) => !isTransactionC(tx) && !isTransactionP(tx);
export const isPChainEmittedUTXO = (utxo: TavroUtxo) => utxo.assetId !== undefined;

export const getTimestamp = (tx: TavroHistoryTx): number | undefined =>
  isTransactionX(tx) || isTransactionC(tx) ? tx.timestamp : tx.blockTimestamp;

/** One key has the same address on the X- and the P-Chain, behind the letter of either. */
export const withoutChain = (address: string): string => address.split('-')[1] ?? address;

export function isOwnedUTXO({ addresses = [] }: TavroUtxo, own: readonly string[]): boolean {
  const ownAddresses = new Set(own.map(withoutChain));
  return addresses.some((address) => ownAddresses.has(withoutChain(address)));
}

/** Pages that are asked for by several addresses can hold a transaction more than once. */
export const filterDuplicateGlacierTxs = (txs: readonly TavroHistoryTx[]): TavroHistoryTx[] => [
  ...new Map(txs.map((tx) => [tx.txHash, tx])).values(),
];

/** Newest first. */
export const sortGlacierTxs = (txs: readonly TavroHistoryTx[]): TavroHistoryTx[] =>
  [...txs].sort((a, b) => (getTimestamp(b) ?? 0) - (getTimestamp(a) ?? 0));
