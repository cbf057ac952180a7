import Big from 'big.js';
import type { Amount } from './values';

/** Formats an amount as the Norvix chains do, such as "1.5000 NVX". Excess decimals are cut off. */
export const toAssetString = (amount: Amount, precision: number, symbol: string): string =>
  `${new Big(amount).toFixed(precision, Big.roundDown)} ${symbol}`;
