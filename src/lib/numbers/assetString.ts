import Big from 'big.js';
import type { Amount } from './values';

/** An amount as the Norvix chains write it, "1.5000 NVX". Digits that the token lacks are cut. */
export const toAssetString = (amount: Amount, precision: number, symbol: string): string =>
  `${new Big(amount).toFixed(precision, Big.roundDown)} ${symbol}`;
