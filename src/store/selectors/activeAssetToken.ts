import type { AccountAsset } from '@/types/assets';
import { toCurrencyAmount } from './assetValue';
import { type MarketTokenRecord, nameToken } from './marketTokens';
import { findSameToken, type TokenIdentity } from './tokenIdentity';

/** A balance with its market data. */
export interface ActiveAssetToken extends AccountAsset {
  name?: string;
  /** The price in the current currency, or 0 if it is not known. */
  price: number;
  /** The value of the balance, rounded down. If the token has 2 decimals, the `amount` "125" means 1.25. */
  currentCurrencyAmount: { currency: string; amount: string };
}

type Market = readonly MarketTokenRecord[];

export function getMarketTokenInfo(token: TokenIdentity, market: Market) {
  const record = findSameToken(market, token);
  return {
    price: record?.price ?? 0,
    precision: record?.precision ?? 0,
    name: nameToken(token, record),
  };
}

export function updateAssetWithMarketInfo(
  asset: AccountAsset,
  market: Market,
  currency: string,
): ActiveAssetToken {
  const { price, name } = getMarketTokenInfo(asset, market);
  const amount = toCurrencyAmount({ ...asset, price });
  return { ...asset, name, price, currentCurrencyAmount: { currency, amount } };
}

/** Returns the account's balance of a token, which can be zero, with the token's market data. */
export function buildAssetFromTokens(
  token: TokenIdentity,
  currency: string,
  market: Market,
  held: readonly AccountAsset[],
): ActiveAssetToken {
  const { symbol = '', contract, chain } = token;
  const asset = findSameToken(held, token) ?? {
    symbol,
    contract,
    chain,
    amount: '0',
    decimals: getMarketTokenInfo(token, market).precision,
  };
  return updateAssetWithMarketInfo(asset, market, currency);
}
