import Big from 'big.js';
import { ZERO_BIG } from '@/lib/numbers/values';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import type { NftCollectionEntry, NftInventoryEntry, NftInventoryPrice } from '@/types/nft';
import type { MarketTokenRecord } from './marketTokens';
import { findSameToken } from './tokenIdentity';

/** If an NFT has prices in several tokens, the price in this token is shown. */
export const NFT_TEMPLATE_PRICES_SYMBOL = 'XUSDC';

/** A price to show. `amount` is in whole tokens. */
export interface NftCollectionPrice {
  amount: number;
  symbol: string;
  precision: number;
}

const NO_PRICE: NftCollectionPrice = {
  amount: 0,
  symbol: NFT_TEMPLATE_PRICES_SYMBOL,
  precision: AMOUNT_PRECISION,
};

/** Returns a price in whole tokens, or undefined if the price or its decimals are missing. */
export function buildPriceWithPrecision(
  amount?: number | string,
  precision?: number,
): number | undefined {
  if (!amount || !precision) return undefined;
  const price = Number(`${amount}e-${precision}`);
  return Number.isFinite(price) ? price : undefined;
}

const getPreferredPrice = (prices: NftInventoryPrice[] = []): NftInventoryPrice | undefined =>
  prices.find(({ token_symbol }) => token_symbol === NFT_TEMPLATE_PRICES_SYMBOL) ?? prices[0];

const getAmount = ({ suggested_median, token_precision }: NftInventoryPrice): number =>
  buildPriceWithPrecision(suggested_median, token_precision) ?? 0;

/** The price is undefined until the account's inventory has been loaded. */
export type PricedNftCollection = NftCollectionEntry & { price?: NftCollectionPrice };

export function mergeCollectionsWithInventory(
  collections: readonly NftCollectionEntry[],
  inventory: readonly NftInventoryEntry[] | undefined,
): PricedNftCollection[] {
  if (!inventory) return [...collections];
  const pricesByCollection = new Map(
    inventory.map(({ collection, prices }) => [collection.collection_name, prices]),
  );
  return collections.map((entry) => {
    const found = getPreferredPrice(pricesByCollection.get(entry.collection.collection_name));
    const price = found && {
      amount: getAmount(found),
      symbol: found.token_symbol,
      precision: found.token_precision,
    };
    return { ...entry, price: price ?? NO_PRICE };
  });
}

/** Returns the value of the account's NFTs in the current currency. */
export const prepareNFTBalance = (
  market: readonly MarketTokenRecord[],
  inventory: readonly NftInventoryEntry[] = [],
): number =>
  inventory
    .reduce((sum, { prices }) => {
      const found = getPreferredPrice(prices);
      if (!found) return sum;
      const { token_symbol: symbol, token_contract: contract } = found;
      const rate = findSameToken(market, { symbol, contract })?.price ?? 0;
      return sum.plus(new Big(getAmount(found)).times(rate));
    }, ZERO_BIG)
    .toNumber();
