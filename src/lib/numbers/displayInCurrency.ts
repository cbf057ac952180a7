import { getSignificantDecimalPlaces } from './decimalPlaces';
import { displayNumberAsCurrency } from './display';
import { type Amount, CURRENCY_DECIMAL_PLACES, toDecimal } from './values';

/** A value as lists show it: $12.50, and $0.00012 where two decimals would say nothing. */
export function displayInCurrency(value: Amount | null | undefined, currency: string): string {
  // Dust in the eighteenth decimal of a token must not show beside thousands.
  const number = toDecimal(value).toNumber();
  const precision = getSignificantDecimalPlaces(number, CURRENCY_DECIMAL_PLACES);
  return displayNumberAsCurrency({ number, currency, precision, trimMantissa: true });
}
