import type { BN } from '../bn';

// The types of the kit's results. Screens may import this file without loading the kit.

export const OutputType = { TRANSFER: 1, NFT: 2, STAKEABLE_LOCK: 3 } as const;

export const AVMConstants = { NFTXFEROUTPUTID: OutputType.NFT } as const;

/** An unspent output of the primary asset on the P-Chain. Times are Unix seconds; 0 means no lock. */
export interface PChainUTXO {
  id: string;
  output: {
    typeID: typeof OutputType.TRANSFER | typeof OutputType.STAKEABLE_LOCK;
    amount: BN;
    locktime: number;
    threshold: number;
    /** Until this time the output can be staked, but not spent. */
    stakeableLocktime?: number;
  };
}

/** "Committed" is done, "Processing" and "Unknown" are undecided, and any other status means failure. */
export type PChainTxStatus = string | { status: string; reason: string };

export interface AssetDescription {
  name: string;
  symbol: string;
  /** The number of decimals. */
  denomination: number;
}

/** One price per day, at midnight UTC. */
export type PriceHistory = [milliseconds: number, price: number][];
