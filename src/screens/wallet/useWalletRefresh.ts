import { useCallback } from 'react';
import { getEnabledCoins } from '@/store/enabledCoins/operations';
import { useDispatch } from '@/store/hooks';
import { currentCurrencyMultiplierSelector } from '@/store/selectors/settings';
import { getAvailableCurrencies } from '@/store/settings/operations';
import { getStakingInfo } from '@/store/staking/operations';
import type { StoreOperation } from '@/store/state';
import { loadMarketsAndAssets } from '@/store/tokens/operations';

const reloadAll = (): StoreOperation<Promise<unknown>> => (dispatch) =>
  Promise.all(
    [loadMarketsAndAssets(), getStakingInfo(), getEnabledCoins(), getAvailableCurrencies()].map(
      (load) => dispatch(load),
    ),
  );

const updateBalances = (): StoreOperation<Promise<unknown>> => (dispatch, getState) => {
  const isUpdate = true;
  const loads = [loadMarketsAndAssets(isUpdate), getStakingInfo(isUpdate)];
  // Without the rate of the user's currency no price can be shown.
  if (currentCurrencyMultiplierSelector(getState()) === undefined) {
    loads.push(getAvailableCurrencies());
  }
  return Promise.all(loads.map((load) => dispatch(load)));
};

/**
 * Returns two functions that load the home screen's data: `reload` loads everything when the user
 * asks for it, and `update` refreshes the balances in the background.
 */
export function useWalletRefresh() {
  const dispatch = useDispatch();
  return {
    reload: useCallback(() => dispatch(reloadAll()), [dispatch]),
    update: useCallback(() => dispatch(updateBalances()), [dispatch]),
  };
}
