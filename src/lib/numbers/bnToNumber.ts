import type { BN } from '@libs/tavro-client/bn';
import { NumberConverter } from './NumberConverter';

/** In whole units. Large amounts lose digits: what is signed or added up stays a `NumberConverter`. */
export const bnToNumber = (amount: BN | string, decimals: number): number =>
  new NumberConverter(amount, decimals).asNumber;
