import { getSignificantDecimalPlaces } from './decimalPlaces';
import { displayNumberAsCurrency } from './display';
import { type Amount, CURRENCY_DECIMAL_PLACES, toDecimal } from './values';

/** Formats a value for lists: $12.50, or $0.00012 where two decimals would be zeros. */
export function displayInCurrency(value: Amount | null | undefined, currency: string): string {
  // A `number` keeps only about 16 digits: a huge amount in bitcoin is shown without its last decimals.
  const number = toDecimal(value).toNumber();
  const precision = getSignificantDecimalPlaces(number, CURRENCY_DECIMAL_PLACES);
  return displayNumberAsCurrency({ number, currency, precision, trimMantissa: true });
}
