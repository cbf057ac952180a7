import type { BN } from '@libs/tavro-client/bn';
import { NumberConverter } from './NumberConverter';

/**
 * Converts an amount in the smallest unit to whole tokens. Large amounts lose digits, so the result must
 * never be signed or added up.
 */
export const bnToNumber = (amount: BN | string, decimals: number): number =>
  new NumberConverter(amount, decimals).asNumber;
