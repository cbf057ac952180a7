import type { Chains, Networks, Providers } from './enums';

/** The bridge's wallet for a coin on an external chain. */
export interface BridgeCoinWallet {
  /** The name of the wallet, unique within its coin. */
  wallet: string;
  symbol: string;
  chain: Chains;
  network: Networks;
  /** The decimals on that chain. The token on the Norvix chain may have others. */
  precision: number;
  contract?: string;
  provider: Providers;
  /** Whether a withdrawal to this chain takes a memo beside the address. */
  hasWithdrawMemo: boolean;
}

/** An external coin and the token (`xtoken…`) that represents it on the Norvix chain. */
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
