import { toPlainText } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';
import { trailingZerosRegex } from '@/types/patterns';
import { type Amount, MAX_SUPPORTED_DECIMALS, toDecimal } from './values';

const fractionOf = (decimal: string) => decimal.split('.')[1] ?? '';

/** Formats an amount as a plain string with at most `places` decimals. Further ones are cut off, not rounded. */
export const bigToFormattedString = (amount: Amount, places: number): string =>
  toPlainText(new Big(amount), places);

/** Returns the index of the first decimal that is not zero, or -1. */
export const getFirstNonZeroDecimalIndex = (decimal: string): number =>
  fractionOf(decimal).search(/[1-9]/);

/** Returns how many of the first `places` decimals remain without trailing zeros. */
export const getTrimmedDecimalLength = (decimal: string, places: number): number =>
  fractionOf(decimal).slice(0, places).replace(trailingZerosRegex, '').length;

/**
 * Returns how many decimals to show, without trailing zeros: at most `places`. If the fraction is tiny (for
 * two places up to 0.02) or the amount is negative, they are counted from the fraction's first digit that is
 * not zero, so that 0.000123 is shown as 0.00012 and not as 0.00.
 */
export function getSignificantDecimalPlaces(
  amount: Amount | null | undefined,
  places: number,
): number {
  const value = toDecimal(amount);
  const text = toPlainText(value, MAX_SUPPORTED_DECIMALS);
  if (value.mod(1).gt(`2e-${places}`)) return getTrimmedDecimalLength(text, places);
  const firstIndex = getFirstNonZeroDecimalIndex(text);
  return firstIndex < 0 ? 0 : getTrimmedDecimalLength(text, firstIndex + places);
}

/** Returns how many decimals the number has when it is written out. */
export const getNumberOfDecimalPlaces = (value: Amount): number =>
  fractionOf(bigToFormattedString(value, MAX_SUPPORTED_DECIMALS)).length;
