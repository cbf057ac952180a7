import type { Chains, Networks, Providers } from './enums';

/** A coin's wallet on an outside chain. */
export interface BridgeCoinWallet {
  /** Unique within its coin. */
  wallet: string;
  symbol: string;
  chain: Chains;
  network: Networks;
  /** Decimals on that chain; the coin's token on the main chain may have others. */
  precision: number;
  contract?: string;
  provider: Providers;
  /** A withdrawal to this chain takes a memo beside the address. */
  hasWithdrawMemo: boolean;
}

/** An outside coin and the token that stands for it on the main chain. */
export interface BridgeCoin {
  allowSwap: boolean;
  allowBridge: boolean;
  allowLend: boolean;
  allowBorrow: boolean;
  name: string;
  coin: string;
  xtokenSymbol: string;
  xtokenPrecision: number;
  xtokenContract: string;
  wallets: BridgeCoinWallet[];
  image: string;
  coingeckoId: string;
  unifiedCryptoassetId: string;
}
