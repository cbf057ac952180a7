import { ONE_DAY } from '@/lib/time';
import {
  countQuantityInCurrentCurrency,
  displayQuantityAsAsset,
  getExpectedRefundTime,
} from '../staking/stakeTexts';
import type { RootState } from '../state';
import { activeAssetTokenBaseSelector, activeAssetTokenSelector } from './activeAsset';
import {
  getActiveAssetTotalBalanceAsAsset,
  getAssetTotalBalanceInCurrentCurrency,
} from './assetTotals';
import { createSelector } from './createSelector';
import { currentCurrencySelector } from './settings';
import {
  stakeDecimalsSelector,
  stakeQuantitySelector,
  stakeWithUnstakingSelector,
  unstakeDecimalsSelector,
  unstakeQuantitySelector,
  unstakeRequestTimeSelector,
} from './staking';

// The formatted amounts on the details screen of the active asset.

export const activeAssetTotalBalanceSelector = createSelector(
  [activeAssetTokenSelector, stakeWithUnstakingSelector],
  getActiveAssetTotalBalanceAsAsset,
);
export const activeAssetTotalBalanceInCurrentCurrencySelector = createSelector(
  [activeAssetTokenSelector, currentCurrencySelector, stakeWithUnstakingSelector],
  getAssetTotalBalanceInCurrentCurrency,
);

/** Returns the amount in NVX, or on Tavro in TAVRO. */
export const stakeQuantityInNVXSelector = createSelector(
  [stakeQuantitySelector, stakeDecimalsSelector, activeAssetTokenBaseSelector],
  displayQuantityAsAsset,
);
export const stakeQuantityInCurrentCurrencySelector = createSelector(
  [activeAssetTokenSelector, currentCurrencySelector, stakeQuantitySelector, stakeDecimalsSelector],
  countQuantityInCurrentCurrency,
);

export const unstakeQuantityInNVXSelector = createSelector(
  [unstakeQuantitySelector, unstakeDecimalsSelector, activeAssetTokenBaseSelector],
  displayQuantityAsAsset,
);
export const unstakeQuantityInCurrentCurrencySelector = createSelector(
  [
    activeAssetTokenSelector,
    currentCurrencySelector,
    unstakeQuantitySelector,
    unstakeDecimalsSelector,
  ],
  countQuantityInCurrentCurrency,
);

/** Returns the time from which the refund of unstaked tokens can be collected, one day after the request. */
export const unstakeTimeLeftSelector = (state: RootState): string | undefined => {
  const requestTime = unstakeRequestTimeSelector(state);
  return requestTime && getExpectedRefundTime(requestTime, ONE_DAY);
};
