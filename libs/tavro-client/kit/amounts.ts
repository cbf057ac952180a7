import Big from 'big.js';
import { BN } from '../bn';

/** Converts an amount to whole units, exactly: 125 with 2 decimals is 1.25. */
export function bnToBig(amount: BN, decimals: number): Big {
  return new Big(`${amount}e-${decimals}`);
}

/** Converts an amount to the smallest unit. Excess decimals are cut off, never rounded up. */
export function bigToBN(amount: Big, decimals: number): BN {
  return new BN(amount.times(`1e${decimals}`).toFixed(0, Big.roundDown));
}

/** Converts a number from a service. Amounts of the user must stay strings or big integers. */
export function numberToBN(amount: number | string | Big, decimals: number): BN {
  return bigToBN(new Big(amount), decimals);
}

/** Separates the digits before the point into groups of three. */
export function groupThousands(decimalText: string): string {
  const [whole = '', ...fraction] = decimalText.split('.');
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...fraction].join('.');
}

/** Formats an amount with at most `places` decimals. Excess decimals are cut off, as are trailing zeros. */
export function toPlainText(amount: Big, places: number): string {
  return new Big(amount.toFixed(places, Big.roundDown)).toFixed();
}

export function bnToLocaleString(amount: BN, decimals = 9): string {
  return groupThousands(toPlainText(bnToBig(amount, decimals), decimals));
}
