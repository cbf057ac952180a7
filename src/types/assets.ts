import type { ETokenType } from './enums';

export type { WithdrawalFeeQuote as WithdrawalFee } from '@libs/bridge/schemas';

/** A balance, whose `amount` is an integer string in the token's smallest unit. */
export interface AccountAsset {
  symbol: string;
  amount: string;
  decimals: number;
  contract?: string;
  /** The letter of the Tavro chain or the name of the EVM network. Norvix balances have none. */
  chain?: string;
  tokenType?: ETokenType;
}

/** A token with its market data, as the token-list services return it. */
export interface TokenListEntry {
  key?: string;
  symbol: string;
  /** The token's contract. Native coins have none. */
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

/** The price of tokens that have none, such as those of test networks. */
export const NO_PRICE = { usd: 0, change_24hr: 0, marketcap_usd: 0, volume_usd_24h: 0 };

/** Exchange rates from US dollars, by currency code. */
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

/** The response of the DEX services. A failed read is {sync: 0, data: []}. */
export interface SyncedResponse<T> {
  sync: number;
  data: T[];
}

/** A pair of tokens on the exchange. The service sends more about it, which is not read. */
export interface DexMarket {
  bid_token: { code: string };
  ask_token: { code: string };
}

/** An entry of the swap service's list of the coins and networks that are open. */
export interface OpenCoin {
  coin: string;
  allowBridge?: boolean;
  wallets: Pick<BridgeCoinWallet, 'network' | 'hasWithdrawMemo'>[];
}

/** A coin of the bridge with its open networks. */
export interface EnabledCoin {
  coin: string;
  /** The token that represents the coin on Norvix. */
  xtokenSymbol: string;
  xtokenContract: string;
  xtokenPrecision: number;
  allowBridge?: boolean;
  wallets: {
    /** This id is unique within the coin. */
    wallet?: string;
    symbol?: string;
    /** The chain's display name. */
    chain: string;
    /** The chain's name in requests to the bridge, such as "erc20". */
    network: string;
    hasWithdrawMemo?: boolean;
  }[];
}

/** A coin on one of the chains that the bridge reaches. */
export type BridgeCoinWallet = EnabledCoin['wallets'][number];

/** A deposit address in the table of the bridge's contract. */
export interface DepositAddressRow {
  index: number;
  account: string;
  chain: string;
  address: string;
  address_hash: string;
}
