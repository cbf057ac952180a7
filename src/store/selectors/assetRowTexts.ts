import type { RootState } from '../state';
import { getAssetTotalBalanceInCurrentCurrency, getShortTotalBalance } from './assetTotals';
import { createSelectorByRecord } from './createSelector';
import { currentCurrencySelector } from './settings';
import { stakeWithUnstakingSelector } from './staking';
import type { WalletAsset } from './walletAsset';

// The formatted totals of a row in the wallet's list. Each row on screen calls these selectors after each
// change of state, so they cache one result for each row.

const rowSelector = (_state: RootState, asset: WalletAsset) => asset;

export const currentAssetTotalBalanceSelector = createSelectorByRecord(
  [rowSelector, stakeWithUnstakingSelector],
  getShortTotalBalance,
);
export const currentAssetTotalBalanceInCurrentCurrencySelector = createSelectorByRecord(
  [rowSelector, currentCurrencySelector, stakeWithUnstakingSelector],
  getAssetTotalBalanceInCurrentCurrency,
);
