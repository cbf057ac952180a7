import type { BN } from '../bn';

// What the kit tells its callers. Screens may import this file without loading the kit.

export const OutputType = { TRANSFER: 1, NFT: 2, STAKEABLE_LOCK: 3 } as const;

export const AVMConstants = { NFTXFEROUTPUTID: OutputType.NFT } as const;

/** An unspent output of the primary asset on the P-Chain. Times are Unix seconds; 0 is no lock. */
export interface PChainUTXO {
  id: string;
  output: {
    typeID: typeof OutputType.TRANSFER | typeof OutputType.STAKEABLE_LOCK;
    amount: BN;
    locktime: number;
    threshold: number;
    /** Until then it can be staked, but not spent. */
    stakeableLocktime?: number;
  };
}

/** "Committed" is done, "Processing" and "Unknown" are not decided yet, any other has failed. */
export type PChainTxStatus = string | { status: string; reason: string };

export interface AssetDescription {
  name: string;
  symbol: string;
  /** Number of decimals. */
  denomination: number;
}

/** One price a day, at midnight UTC. */
export type PriceHistory = [milliseconds: number, price: number][];
