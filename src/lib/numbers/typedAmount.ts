import { groupThousands } from '@libs/tavro-client/kit/amounts';
import { decimalTrailingZerosRegex, leadingZerosRegex } from '@/types/patterns';

// Amounts while they are typed: decimal texts that may be unfinished, such as "12." or ".5".

/** Cuts the decimals behind the given number of them, without rounding. */
export function truncateDecimalDigits(amount: string, digits: number, trimZeros = false): string {
  const dot = amount.indexOf('.');
  if (dot < 0) return amount;
  const cut = amount.slice(0, dot + 1 + digits);
  return trimZeros ? cut.replace(decimalTrailingZerosRegex, '$1') : cut;
}

function parts(amount: string): { whole: string; fraction: string } {
  const [whole = '', decimals] = amount.split('.');
  return { whole, fraction: decimals === undefined ? '' : `.${decimals}` };
}

/** 05 is 5, and 00.5 is 0.5. */
export function removeLeadingZeros(amount: string): string {
  const { whole, fraction } = parts(amount);
  return (whole.replace(leadingZerosRegex, '') || whole.slice(0, 1)) + fraction;
}

/** For showing: 1234567.50 becomes 1,234,567.50, with the decimals exactly as typed. */
export function formatAmountWithSeparator(amount: string): string {
  const { whole, fraction } = parts(removeLeadingZeros(amount));
  return groupThousands(whole || '0') + fraction;
}

/** For sliders and the like: no amount that is sent passes through here. */
export const getParsedAmount = (amount: string): number => Number.parseFloat(amount);
