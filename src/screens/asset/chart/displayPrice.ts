import { toNumbro, withCurrencySign } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';

/**
 * Formats a price with exactly this many decimals, or with more if it would otherwise read as zero.
 */
export function displayPrice(
  price: number | undefined,
  decimals: number,
  currency: string,
): string {
  if (price === undefined) return withCurrencySign(' -', currency).trim();
  const text = toNumbro(price).format({ mantissa: decimals, thousandSeparated: true });
  const isLost = price > 0 && Number(text) === 0;
  return isLost ? displayInCurrency(price, currency) : withCurrencySign(text, currency);
}
