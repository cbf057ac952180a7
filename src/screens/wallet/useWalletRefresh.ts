import { useCallback } from 'react';
import { currentAuthChainInfoSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { getAuthChainInfo } from '@/store/account/accountInfo';
import { getEnabledCoins } from '@/store/enabledCoins/operations';
import { useDispatch } from '@/store/hooks';
import { getStakingInfo } from '@/store/staking/operations';
import type { StoreOperation } from '@/store/state';
import { loadMarketsAndAssets } from '@/store/tokens/operations';

const reloadAll = (): StoreOperation<Promise<unknown>> => (dispatch) =>
  Promise.all(
    [loadMarketsAndAssets(), getStakingInfo(), getEnabledCoins()].map((load) => dispatch(load)),
  );

const updateBalances = (): StoreOperation<Promise<unknown>> => (dispatch, getState) => {
  const isUpdate = true;
  const loads: StoreOperation<Promise<unknown>>[] = [
    loadMarketsAndAssets(isUpdate),
    getStakingInfo(isUpdate),
  ];
  if (appService.wallet.isNorvixWallet) {
    // The bridge closes a coin for some hours or for good. What is then sent to its address can be lost.
    loads.push(getEnabledCoins());
    // Without its keys nobody is warned of an account that somebody else can empty.
    if (!currentAuthChainInfoSelector(getState())) loads.push(getAuthChainInfo());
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
