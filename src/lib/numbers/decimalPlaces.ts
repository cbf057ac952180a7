import { toPlainText } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';
import { trailingZerosRegex } from '@/types/patterns';
import { type Amount, MAX_SUPPORTED_DECIMALS, toDecimal } from './values';

const fractionOf = (decimalText: string) => decimalText.split('.')[1] ?? '';

/** Plain decimal text with at most `places` decimals: what lies beyond is cut, not rounded. */
export const bigToFormattedString = (amount: Amount, places: number): string =>
  toPlainText(new Big(amount), places);

/** Position of the first digit behind the point that is no zero; -1 when there is none. */
export const getFirstNonZeroDecimalIndex = (decimalText: string): number =>
  fractionOf(decimalText).search(/[1-9]/);

/** How many of the first `places` decimals remain without the zeros at their end. */
export const getTrimmedDecimalLength = (decimalText: string, places: number): number =>
  fractionOf(decimalText).slice(0, places).replace(trailingZerosRegex, '').length;

/**
 * How many decimals to show: `places` as a rule, but for a fraction of no more than 2 in the last
 * of them that many digits from the first that is no zero, so that small amounts stay readable.
 */
export function getSignificantDecimalPlaces(
  amount: Amount | null | undefined,
  places: number,
): number {
  const value = toDecimal(amount);
  const text = toPlainText(value, MAX_SUPPORTED_DECIMALS);
  if (value.mod(1).gt(`2e-${places}`)) return getTrimmedDecimalLength(text, places);
  const first = getFirstNonZeroDecimalIndex(text);
  return first < 0 ? 0 : getTrimmedDecimalLength(text, first + places);
}

/** How many decimals it takes to write the number out. */
export const getNumberOfDecimalPlaces = (value: Amount): number =>
  fractionOf(bigToFormattedString(value, MAX_SUPPORTED_DECIMALS)).length;
