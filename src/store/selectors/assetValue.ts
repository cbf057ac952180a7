import { bigToBN } from '@libs/tavro-client/kit/amounts';
import type Big from 'big.js';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import type { AccountAsset } from '@/types/assets';

type Balance = Pick<AccountAsset, 'amount' | 'decimals'>;

/** Returns the exact balance in whole tokens. */
export const getBalance = ({ amount, decimals }: Balance): Big =>
  new NumberConverter(amount, decimals).asBig;

/** Returns the exact value in the currency of the price. */
export const getValue = (asset: Balance & { price: number }): Big =>
  getBalance(asset).times(asset.price);

/** Returns the value as an integer string with the token's decimals, which is the format of asset records. */
export const toCurrencyAmount = (asset: Balance & { price: number }): string =>
  bigToBN(getValue(asset), asset.decimals).toString();
