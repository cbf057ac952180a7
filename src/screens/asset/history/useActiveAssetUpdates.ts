import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { useKeepUpToDate } from '@/hooks/useKeepUpToDate';
import { loadActiveAsset } from '@/store/activeAsset/operations';
import { getEnabledCoins } from '@/store/enabledCoins/operations';
import { useDispatch } from '@/store/hooks';
import { activeAssetTransfersInfoSelector } from '@/store/selectors/activeAssetHistory';
import type { StoreOperation } from '@/store/state';
import { loadMarketsAndAssets } from '@/store/tokens/operations';

const TRANSFERS_UPDATE_INTERVAL = 15_000;

const hasHistory = (): StoreOperation<boolean> => (_dispatch, getState) =>
  Boolean(activeAssetTransfersInfoSelector(getState()).list?.length);

/** Keeps the active asset's history, stake and balance current while its page has the focus. */
export function useActiveAssetUpdates() {
  const dispatch = useDispatch();
  const update = useEvent((isHistoryUpdate: boolean) => {
    dispatch(loadMarketsAndAssets(true));
    // The bridge can close the asset, whose deposit address is one press away.
    dispatch(getEnabledCoins());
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
