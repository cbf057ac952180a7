import type { RootState } from '../state';
import { updateAssetWithMarketInfo } from './activeAssetToken';
import { createSelector } from './createSelector';
import {
  allTokensSelector,
  nativeAssetSelector,
  tokensLoadStatusSelector,
  tokensUpdateStatusSelector,
} from './heldAssets';
import { type MarketTokenRecord, prepareAndSortMarketTokens } from './marketTokens';
import { currentCurrencyMultiplierSelector, currentCurrencySelector } from './settings';
import { findSameToken } from './tokenIdentity';

/** The listed tokens with their prices in the current currency. */
export const marketsTokensSelector = createSelector(
  [allTokensSelector, currentCurrencyMultiplierSelector],
  prepareAndSortMarketTokens,
);

/** The tokens of the markets screen. The pairs of the exchange are in dexMarkets.ts. */
export const marketsSelector = createSelector(
  [marketsTokensSelector, tokensUpdateStatusSelector, tokensLoadStatusSelector],
  (tokens, updateStatus, initStatus) => ({ tokens, initStatus, updateStatus }),
);

export const nativeAssetWithMarketInfoSelector = createSelector(
  [currentCurrencySelector, nativeAssetSelector, marketsTokensSelector],
  (currency, asset, market) => asset && updateAssetWithMarketInfo(asset, market, currency),
);

const NOT_LISTED: Partial<MarketTokenRecord> = {};

/** What a chain transfers; its names are compared as texts. */
interface ExtendedAsset {
  quantity: { symbol: { code: { toString(): string } } };
  contract: { toString(): string };
}

export const marketTokenByExtendedAssetSelector = ({ quantity, contract }: ExtendedAsset) => {
  const token = { symbol: String(quantity.symbol.code), contract: String(contract) };
  return (state: RootState): Partial<MarketTokenRecord> =>
    findSameToken(marketsTokensSelector(state), token) ?? NOT_LISTED;
};

export const marketTokenBySymbolAndContractSelector =
  (symbol: string, contract?: string) => (state: RootState) =>
    findSameToken(marketsTokensSelector(state), { symbol, contract });
