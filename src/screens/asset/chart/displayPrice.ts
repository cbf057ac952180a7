import { toNumbro, withCurrencySign } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';

/** A price with exactly so many decimals, unless it would then read as nothing. */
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
