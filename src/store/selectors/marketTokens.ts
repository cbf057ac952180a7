import { appService } from '@/services/appService';
import { isEVMChain } from '@/services/networks/chainFamilies';
import { EVM_CHAINS_CONFIGS } from '@/services/networks/evmChains';
import type { TokenListEntry } from '@/types/assets';
import { GUARDED_CONTRACTS, GUARDED_TOKENS } from '@/types/tokenLists';
import type { RootState } from '../state';
import { createSelector } from './createSelector';
import {
  allTokensSelector,
  tokensLoadStatusSelector,
  tokensUpdateStatusSelector,
} from './heldAssets';
import { currentCurrencyMultiplierSelector } from './settings';
import { buildTavroTokenName, findSameToken, type TokenIdentity } from './tokenIdentity';

/** A token of the token list, priced in the current currency. */
export interface MarketTokenRecord {
  symbol: string;
  contract?: string;
  rank?: number;
  name?: string;
  iconurl?: string;
  /** The price, or 0 if it is not known. */
  price: number;
  /** The change within 24 hours. */
  priceChangePercent: number;
  marketCap: number;
  /** The volume in US dollars, whatever the current currency is. */
  volumeUSD24h: number;
  /** The decimals of the token. */
  precision: number;
}

const LOW_RISK_VOLUME_USD = 1000;

/** Multiplies, and rounds to 15 digits, which are exact: without rounding 0.57 * 100 is 56.99999999999999. */
const multiply = (a: number, b: number): number => Number((a * b).toPrecision(15)) || 0;

/** Returns 0, which means an unknown price, for impossible values. Prices come from many services. */
const toValidPrice = (price: number): number => (price > 0 && price < 1e21 ? price : 0);

export const buildMarketToken = (
  { account, symbol, rank, metadata, supply, price }: TokenListEntry,
  multiplier: number,
): MarketTokenRecord => ({
  symbol,
  contract: account,
  rank,
  name: metadata.name,
  iconurl: metadata.logo?.trim(),
  price: toValidPrice(multiply(price.usd, multiplier)),
  priceChangePercent: price.change_24hr,
  marketCap: price.marketcap_usd * multiplier || 0,
  volumeUSD24h: price.volume_usd_24h,
  precision: supply.precision,
});

/** Tells whether a token has the symbol of a known one, but another contract. */
const isImitation = ({ symbol, account = '' }: TokenListEntry): boolean =>
  GUARDED_TOKENS.includes(symbol) && !GUARDED_CONTRACTS.includes(account);

/**
 * Returns the network's main tokens first, and the others in the order of the list. All prices are
 * 0 while the exchange rate of the current currency is not known.
 */
export function prepareAndSortMarketTokens(
  entries: readonly TokenListEntry[],
  multiplier = 0,
): MarketTokenRecord[] {
  const records = entries
    .filter((entry) => !appService.wallet.isNorvixWallet || !isImitation(entry))
    .map((entry) => buildMarketToken(entry, multiplier));
  const symbols = appService.constants.ORDERED_PRIORITY_TOKENS;
  return [
    ...symbols.flatMap((main) => records.filter(({ symbol }) => symbol === main)),
    ...records.filter(({ symbol }) => !symbols.includes(symbol)),
  ];
}

/** Separates tokens that are hardly traded, since one purchase could set their price. */
export function divideTokensByRisk(tokens: readonly MarketTokenRecord[]) {
  const isLowRisk = ({ symbol, volumeUSD24h }: MarketTokenRecord) =>
    volumeUSD24h > LOW_RISK_VOLUME_USD ||
    appService.constants.ORDERED_PRIORITY_TOKENS.includes(symbol);
  return {
    lowRiskTokens: tokens.filter(isLowRisk),
    highRiskTokens: tokens.filter((token) => !isLowRisk(token)),
  };
}

export function nameToken({ chain }: TokenIdentity, record?: MarketTokenRecord) {
  // A Tavro wallet has one token on three chains, so it is named after the chain.
  if (chain && appService.wallet.isTavroWallet) return buildTavroTokenName(chain);
  // The coin of an EVM network needs a name even while the explorer lists no tokens.
  if (chain && isEVMChain(chain) && !record) return EVM_CHAINS_CONFIGS[chain].token;
  return record?.name;
}

/** Returns the listed tokens with their prices in the current currency. */
export const marketsTokensSelector = createSelector(
  [allTokensSelector, currentCurrencyMultiplierSelector],
  prepareAndSortMarketTokens,
);

/**
 * Returns the tokens of the markets screen. The `marketsSelector` in dexMarkets.ts returns pairs.
 */
export const marketsSelector = createSelector(
  [marketsTokensSelector, tokensUpdateStatusSelector, tokensLoadStatusSelector],
  (tokens, updateStatus, initStatus) => ({ tokens, initStatus, updateStatus }),
);

const NOT_LISTED: Partial<MarketTokenRecord> = {};

/** An amount of a token, as the chain library decodes it from a transfer. */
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
