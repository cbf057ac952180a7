import { toNumbro, withCurrencySign } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';

/** Formats a price with the given number of decimals, or with more if it would read as zero. */
export function displayPrice(
  price: number | undefined,
  decimals: number,
  currency: string,
): string {
  if (price === undefined) return withCurrencySign(' -', currency).trim();
  const text = toNumbro(price).format({ mantissa: decimals, thousandSeparated: true });
  const readsAsZero = price > 0 && Number(text) === 0;
  return readsAsZero ? displayInCurrency(price, currency) : withCurrencySign(text, currency);
}
