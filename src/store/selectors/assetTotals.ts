import type Big from 'big.js';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';
import { appService } from '@/services/appService';
import type { AccountAsset } from '@/types/assets';
import { getBalance } from './assetValue';
import { getStakedAmountOf } from './stakedAmounts';

/** Returns the balance plus the stake, in whole tokens. */
const getTotal = (asset: AccountAsset, staked: Big): Big =>
  getBalance(asset).plus(getStakedAmountOf(asset, staked));

/** Formats the balance plus the stake of any asset, such as "1,165 NVX". */
export function getActiveAssetTotalBalanceAsAsset(asset: AccountAsset, staked: Big): string {
  const { wallet, constants } = appService;
  // The C-Chain has 18 decimals, but a Tavro wallet shows only the nine of the other chains.
  const precision = wallet.isNorvixWallet
    ? asset.decimals
    : Math.min(asset.decimals, constants.TOKEN_PRECISION);
  const trimMantissa = true;
  return displayNumberAsAsset(getTotal(asset, staked), asset.symbol, precision, trimMantissa);
}

/** Computes the value from the amount, because the asset's `currentCurrencyAmount` is rounded down. */
export const getAssetTotalBalanceInCurrentCurrency = (
  asset: AccountAsset & { price: number },
  currency: string,
  staked: Big,
): string => displayInCurrency(getTotal(asset, staked).times(asset.price), currency);
