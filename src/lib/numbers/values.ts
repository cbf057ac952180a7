import { BN } from '@libs/tavro-client/bn';
import { bnToBig } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';

/** A value that can be shown as a number. Where every digit counts, it must be a string or a `Big`. */
export type Amount = number | string | Big;

/** The number of decimals of an amount of money, unless the amount is very small. */
export const CURRENCY_DECIMAL_PLACES = 2;
export const TOKEN_DECIMAL_PLACES = 6;
export const MAX_SUPPORTED_DECIMALS = 18;

export const ZERO_BN = new BN(0);
export const ZERO_BIG = bnToBig(ZERO_BN, 0);
/** The value of an EVM call that moves no funds. */
export const ZERO_ETHER = 0n;

/** Converts an amount for display. A missing amount and NaN become zero. */
export function toDecimal(amount: Amount | null | undefined): Big {
  if (amount === undefined || amount === null) return ZERO_BIG;
  if (typeof amount === 'number' && !Number.isFinite(amount)) return ZERO_BIG;
  return new Big(amount);
}
