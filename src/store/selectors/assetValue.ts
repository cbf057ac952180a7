import { bigToBN } from '@libs/tavro-client/kit/amounts';
import type Big from 'big.js';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import type { AccountAsset } from '@/types/assets';

type Balance = Pick<AccountAsset, 'amount' | 'decimals'>;

/** In whole tokens, exact. */
export const getBalance = ({ amount, decimals }: Balance): Big =>
  new NumberConverter(amount, decimals).asBig;

/** In the currency of the price, exact. */
export const getValue = (asset: Balance & { price: number }): Big =>
  getBalance(asset).times(asset.price);

/** The value in the form that records carry: an integer text with the token's decimals. */
export const toCurrencyAmount = (asset: Balance & { price: number }): string =>
  bigToBN(getValue(asset), asset.decimals).toString();
