import Big from 'big.js';
import { BN } from '../bn';

/** An amount in whole units, exact: 125 with 2 decimals is 1.25. */
export function bnToBig(amount: BN, decimals: number): Big {
  return new Big(`${amount}e-${decimals}`);
}

/** The amount in the smallest unit. Digits beyond the decimals are cut off, never rounded up. */
export function bigToBN(amount: Big, decimals: number): BN {
  return new BN(amount.times(`1e${decimals}`).toFixed(0, Big.roundDown));
}

/** For numbers that a service sent; amounts of the user's own stay texts or big integers. */
export function numberToBN(amount: number | string | Big, decimals: number): BN {
  return bigToBN(new Big(amount), decimals);
}

/** Groups the digits before the point in threes. */
export function groupThousands(decimalText: string): string {
  const [whole = '', ...fraction] = decimalText.split('.');
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...fraction].join('.');
}

/** At most `places` decimals, cut and not rounded, without zeros at the end. */
export function toPlainText(amount: Big, places: number): string {
  return new Big(amount.toFixed(places, Big.roundDown)).toFixed();
}

export function bnToLocaleString(amount: BN, decimals = 9): string {
  return groupThousands(toPlainText(bnToBig(amount, decimals), decimals));
}
