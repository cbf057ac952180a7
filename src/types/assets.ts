import type { ETokenType } from './enums';

export type { WithdrawalFeeQuote as WithdrawalFee } from '@libs/bridge/schemas';

/** A balance: `amount` is an integer text in the token's smallest unit. */
export interface AccountAsset {
  symbol: string;
  amount: string;
  decimals: number;
  contract?: string;
  /** The Tavro chain letter or the EVM network; absent on the Norvix networks. */
  chain?: string;
  tokenType?: ETokenType;
}

/** A token with its market data, as the token-list services give it. */
export interface TokenListEntry {
  key?: string;
  symbol: string;
  /** The token's contract; absent for a native coin. */
  account?: string;
  chain?: string;
  rank?: number;
  metadata: { name?: string; logo?: string };
  supply: { precision: number };
  price: {
    usd: number;
    change_24hr: number;
    marketcap_usd: number;
    volume_usd_24h: number;
  };
}

/** Currency code to the number by which an amount in US dollars is multiplied. */
export type CurrencyRates = Record<string, number>;

export interface ChartQuery {
  interval: string;
  from: string;
  to: string;
  symbol: string;
  limit: number;
}

export interface ChartPoint {
  time: string | number;
  close: number;
}

/** The form in which the DEX services answer; a failed read is {sync: 0, data: []}. */
export interface SyncedResponse<T> {
  sync: number;
  data: T[];
}

interface MarketToken {
  code: string;
  precision: number;
  contract: string;
  multiplier: number;
}

export interface DexMarket {
  market_id: number;
  symbol: string;
  status_code: number;
  type: string;
  maker_fee: number;
  taker_fee: number;
  order_min: string;
  bid_token: MarketToken;
  ask_token: MarketToken;
}

/** A bridge coin as the swap service's document of enabled coins lists it. */
export interface EnabledCoin {
  coin: string;
  name?: string;
  xtokenSymbol: string;
  xtokenContract: string;
  xtokenPrecision: number;
  allowBridge?: boolean;
  wallets: {
    name?: string;
    /** Unique within the coin. */
    wallet?: string;
    symbol?: string;
    chain: string;
    network: string;
    hasWithdrawMemo?: boolean;
  }[];
}

/** A coin on one outside chain. */
export type BridgeCoinWallet = EnabledCoin['wallets'][number];

export interface DepositAddressRow {
  index: number;
  account: string;
  chain: string;
  address: string;
  address_hash: string;
}
