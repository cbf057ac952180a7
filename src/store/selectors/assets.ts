import { getSignificantDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { displayNumberAsCurrency } from '@/lib/numbers/display';
import { CURRENCY_DECIMAL_PLACES } from '@/lib/numbers/values';
import { appService } from '@/services/appService';
import type { RootState } from '../state';
import { getValue } from './assetValue';
import { createSelector } from './createSelector';
import {
  assetsSelector as heldAssetsSelector,
  tokensLoadStatusSelector,
  tokensUpdateStatusSelector,
} from './heldAssets';
import { marketsTokensSelector } from './marketTokens';
import { mergeAssetsTokens, mergeEVMAssetsTokens } from './mergeAssets';
import { currentCurrencyInfoSelector } from './settings';
import { getAllStakeBalance } from './stakedAmounts';
import { stakeWithUnstakingSelector } from './staking';

/** Returns the rows of the wallet's home, the most valuable first. */
export const assetsTokensSelector = createSelector(
  [heldAssetsSelector, marketsTokensSelector, stakeWithUnstakingSelector],
  (held, market, staked) =>
    appService.wallet.isNorvixWallet
      ? mergeAssetsTokens(held, market, staked)
      : mergeEVMAssetsTokens(held, market, staked),
);

export const assetsSelector = createSelector(
  [assetsTokensSelector, tokensUpdateStatusSelector, tokensLoadStatusSelector],
  (tokens, updateStatus, initStatus) => ({ tokens, initStatus, updateStatus }),
);

export const highestBalanceAssetSelector = (state: RootState) => assetsTokensSelector(state)[0];

export const allStakeBalanceSelector = createSelector(
  [stakeWithUnstakingSelector, marketsTokensSelector],
  getAllStakeBalance,
);

/** Returns the value of the whole wallet. The amounts of the rows do not include the stake, so it is added. */
export const totalBalanceSelector = createSelector(
  [assetsTokensSelector, allStakeBalanceSelector, currentCurrencyInfoSelector],
  (assets, stakes, { name: currency, precision }) => {
    const number = assets
      .filter(({ amount }) => amount !== '0')
      .reduce((sum, asset) => sum.plus(getValue(asset)), stakes);
    return displayNumberAsCurrency({
      number,
      currency,
      precision: precision ?? getSignificantDecimalPlaces(number, CURRENCY_DECIMAL_PLACES),
    });
  },
);
