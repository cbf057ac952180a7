import type { BN } from '@libs/tavro-client/bn';
import { NumberConverter } from './NumberConverter';

/** Converts base units to whole tokens. Large amounts lose digits, so the result must never be signed or added up. */
export const bnToNumber = (amount: BN | string, decimals: number): number =>
  new NumberConverter(amount, decimals).asNumber;
