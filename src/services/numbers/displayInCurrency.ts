import { getSignificantDecimalPlaces } from './decimalPlaces';
import { displayNumberAsCurrency } from './display';
import { type Amount, CURRENCY_DECIMAL_PLACES } from './values';

/** A value as lists show it: $12.5, and $0.00012 where two decimals would say nothing. */
export const displayInCurrency = (number: Amount | null | undefined, currency: string): string =>
  displayNumberAsCurrency({
    number,
    currency,
    precision: getSignificantDecimalPlaces(number, CURRENCY_DECIMAL_PLACES),
    trimMantissa: true,
  });
