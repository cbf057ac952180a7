import { displayNumberAsAsset } from '@/lib/numbers/display';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { buildPriceWithPrecision, NFT_TEMPLATE_PRICES_SYMBOL } from '@/store/selectors/nftPrices';
import type { NftTemplatePrice } from '@/types/nft';

type Price = NftTemplatePrice | null | undefined;

/** Returns the price in whole tokens, or 0 if it is unknown or nobody offers the template. */
export const priceAmount = (price: Price): number =>
  buildPriceWithPrecision(price?.suggested_median, price?.token.token_precision) ?? 0;

/**
 * Returns the price with its symbol, or a dash if the market has not responded. `trimMantissa`
 * drops trailing zeros of the decimals.
 */
export function priceText(price: Price, trimMantissa = false): string {
  if (price === undefined) return '—';
  const amount = priceAmount(price);
  const symbol = price?.token.token_symbol || NFT_TEMPLATE_PRICES_SYMBOL;
  const precision = price?.token.token_precision || AMOUNT_PRECISION;
  return amount ? displayNumberAsAsset(amount, symbol, precision, trimMantissa) : `0 ${symbol}`;
}
