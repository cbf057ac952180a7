import { groupThousands } from '@libs/tavro-client/kit/amounts';
import { decimalTrailingZerosRegex, leadingZerosRegex } from '@/types/patterns';

// These functions take amounts while they are typed: decimal strings such as "12." or ".5".

/** Cuts off all decimals beyond `digits`, without rounding. */
export function truncateDecimalDigits(amount: string, digits: number, trimZeros = false): string {
  const dot = amount.indexOf('.');
  if (dot < 0) return amount;
  const cut = amount.slice(0, dot + 1 + digits);
  return trimZeros ? cut.replace(decimalTrailingZerosRegex, '$1') : cut;
}

function splitDecimals(amount: string): { whole: string; fraction: string } {
  const [whole = '', decimals] = amount.split('.');
  return { whole, fraction: decimals === undefined ? '' : `.${decimals}` };
}

/** Turns 05 into 5, and 00.5 into 0.5. */
export function removeLeadingZeros(amount: string): string {
  const { whole, fraction } = splitDecimals(amount);
  return (whole.replace(leadingZerosRegex, '') || whole.slice(0, 1)) + fraction;
}

/** Formats 1234567.50 as 1,234,567.50, with the decimals exactly as typed. */
export function formatAmountWithSeparator(amount: string): string {
  const { whole, fraction } = splitDecimals(removeLeadingZeros(amount));
  return groupThousands(whole || '0') + fraction;
}

/** Returns a number for sliders and the like. It loses digits, so it must never be sent. */
export const getParsedAmount = (amount: string): number => Number.parseFloat(amount);
