import { getSignificantDecimalPlaces } from './decimalPlaces';
import { displayNumberAsCurrency as display } from './display';
import { type Amount, CURRENCY_DECIMAL_PLACES, toDecimal } from './values';

/**
 * Formats a value for narrow places such as the rows of a history: $12.50, $1.23M. Unlike the function of
 * the same name in `display.ts`, it always abbreviates large values. `hideSign` drops the minus sign.
 */
export function displayNumberAsCurrency(
  number: Amount,
  currency: string,
  hideSign = true,
  precision?: number,
): string {
  const value = toDecimal(number);
  return display({
    number: hideSign ? value.abs() : value,
    precision: precision ?? getSignificantDecimalPlaces(value.abs(), CURRENCY_DECIMAL_PLACES),
    currency,
    average: true,
    trimMantissa: true,
  });
}
