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
  /** 0 when it is not known. */
  price: number;
  /** In 24 hours. */
  priceChangePercent: number;
  marketCap: number;
  /** In US dollars, whatever the currency. */
  volumeUSD24h: number;
  /** Decimals of the token. */
  precision: number;
}

const LOW_RISK_VOLUME = 1000;

/** Fifteen digits are exact: beyond them 0.57 * 100 is 56.99999999999999. */
const multiply = (a: number, b: number): number => Number((a * b).toPrecision(15)) || 0;

/** Prices have many sources, and rates are saved. What cannot be a price is an unknown one. */
const plausible = (price: number): number => (price > 0 && price < 1e21 ? price : 0);

export const buildMarketToken = (
  { account, symbol, rank, metadata, supply, price }: TokenListEntry,
  multiplier: number,
): MarketTokenRecord => ({
  symbol,
  contract: account,
  rank,
  name: metadata.name,
  iconurl: metadata.logo?.trim(),
  price: plausible(multiply(price.usd, multiplier)),
  priceChangePercent: price.change_24hr,
  marketCap: price.marketcap_usd * multiplier || 0,
  volumeUSD24h: price.volume_usd_24h,
  precision: supply.precision,
});

/** A token that only looks like a known one. */
const isImitation = ({ symbol, account = '' }: TokenListEntry): boolean =>
  GUARDED_TOKENS.includes(symbol) && !GUARDED_CONTRACTS.includes(account);

/** The network's main tokens first, the others as the list has them. No prices without a rate. */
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

/** Hardly traded tokens can be priced by anyone who buys one of them. */
export function divideTokensByRisk(tokens: readonly MarketTokenRecord[]) {
  const isLowRisk = ({ symbol, volumeUSD24h }: MarketTokenRecord) =>
    volumeUSD24h > LOW_RISK_VOLUME || appService.constants.ORDERED_PRIORITY_TOKENS.includes(symbol);
  return {
    lowRiskTokens: tokens.filter(isLowRisk),
    highRiskTokens: tokens.filter((token) => !isLowRisk(token)),
  };
}

export function nameToken({ chain }: TokenIdentity, record?: MarketTokenRecord) {
  // Three chains hold one token in a Tavro wallet: there the chain is its name.
  if (chain && appService.wallet.isTavroWallet) return buildTavroTokenName(chain);
  // The coin of an EVM network is held even while the explorer lists nothing.
  if (chain && isEVMChain(chain) && !record) return EVM_CHAINS_CONFIGS[chain].token;
  return record?.name;
}

// The listed tokens with their prices in the current currency

export const marketsTokensSelector = createSelector(
  [allTokensSelector, currentCurrencyMultiplierSelector],
  prepareAndSortMarketTokens,
);

/** The tokens of the markets screen. The pairs of the exchange are in dexMarkets.ts. */
export const marketsSelector = createSelector(
  [marketsTokensSelector, tokensUpdateStatusSelector, tokensLoadStatusSelector],
  (tokens, updateStatus, initStatus) => ({ tokens, initStatus, updateStatus }),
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
