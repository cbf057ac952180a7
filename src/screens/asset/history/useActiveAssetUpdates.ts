import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { useDispatch } from '@/store/hooks';
import { activeAssetTokenBaseSelector } from '@/store/selectors/activeAsset';
import { activeAssetTransfersInfoSelector } from '@/store/selectors/activeAssetHistory';
import { isStakingToken } from '@/store/selectors/stakedAmounts';
import { getStakingInfo } from '@/store/staking/operations';
import type { StoreOperation } from '@/store/state';
import { loadMarketsAndAssets } from '@/store/tokens/operations';
import { getTransfersInfo } from '@/store/transfers/operations';

const TRANSFERS_UPDATE_INTERVAL = 15_000;

/**
 * Loads the active asset's history and stake. While an empty history loads, a spinner is shown,
 * unless the load is an update in the background.
 */
const loadActiveAsset =
  ({ isHistoryUpdate = false, isStakingUpdate = false } = {}): StoreOperation<Promise<unknown>> =>
  (dispatch, getState) => {
    const asset = activeAssetTokenBaseSelector(getState());
    const { symbol = '', contract, chain } = asset;
    return Promise.all([
      dispatch(getTransfersInfo(symbol, contract, chain, isHistoryUpdate)),
      isStakingToken(asset) && dispatch(getStakingInfo(isStakingUpdate)),
    ]);
  };

const hasHistory = (): StoreOperation<boolean> => (_dispatch, getState) =>
  Boolean(activeAssetTransfersInfoSelector(getState()).list?.length);

/** Keeps the active asset's history, stake and balance current while its page has the focus. */
export function useActiveAssetUpdates() {
  const dispatch = useDispatch();
  const update = useEvent((isHistoryUpdate: boolean) => {
    dispatch(loadMarketsAndAssets(true));
    dispatch(loadActiveAsset({ isHistoryUpdate, isStakingUpdate: true }));
  });
  useFocusEffect(useCallback(() => update(dispatch(hasHistory())), [update, dispatch]));
  const isActive = true;
  useKeepUpToDate(TRANSFERS_UPDATE_INTERVAL, () => update(true), isActive);
  return {
    /** Reloads the history and the stake when the user asks for it. */
    reload: useEvent(() => dispatch(loadActiveAsset())),
    reloadWithBalances: useEvent(() =>
      Promise.all([dispatch(loadActiveAsset()), dispatch(loadMarketsAndAssets(true))]),
    ),
  };
}
