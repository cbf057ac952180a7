import type Big from 'big.js';
import { getSignificantDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';
import { TOKEN_DECIMAL_PLACES } from '@/lib/numbers/values';
import { appService } from '@/services/appService';
import type { AccountAsset } from '@/types/assets';
import { getBalance } from './assetValue';
import { getStakedAmountOf } from './stakedAmounts';

/** Returns the balance plus the stake, in whole tokens. */
const getTotal = (asset: AccountAsset, staked: Big): Big =>
  getBalance(asset).plus(getStakedAmountOf(asset, staked));

function formatTotal(asset: AccountAsset, total: Big, places: number): string {
  const trimMantissa = true;
  return displayNumberAsAsset(total, asset.symbol, places, trimMantissa);
}

/** Formats the balance plus the stake of any asset with all its decimals, such as "1,165.25 NVX". */
export function getActiveAssetTotalBalanceAsAsset(asset: AccountAsset, staked: Big): string {
  const { wallet, constants } = appService;
  // The C-Chain has 18 decimals, but a Tavro wallet shows only the nine of the other chains.
  const precision = wallet.isNorvixWallet
    ? asset.decimals
    : Math.min(asset.decimals, constants.TOKEN_PRECISION);
  return formatTotal(asset, getTotal(asset, staked), precision);
}

/** Formats the same total for a row, where 18 decimals would leave no room for the price. */
export function getShortTotalBalance(asset: AccountAsset, staked: Big): string {
  const total = getTotal(asset, staked);
  const places = total.lt(1)
    ? getSignificantDecimalPlaces(total, TOKEN_DECIMAL_PLACES)
    : TOKEN_DECIMAL_PLACES;
  return formatTotal(asset, total, places);
}

/** Computes the value from the amount, because the asset's `currentCurrencyAmount` is rounded down. */
export const getAssetTotalBalanceInCurrentCurrency = (
  asset: AccountAsset & { price: number },
  currency: string,
  staked: Big,
): string => displayInCurrency(getTotal(asset, staked).times(asset.price), currency);
