import { activeAssetTokenBaseSelector } from '../selectors/activeAsset';
import { isStakingToken } from '../selectors/stakedAmounts';
import { getStakingInfo } from '../staking/operations';
import type { StoreOperation } from '../state';
import { getTransfersInfo } from '../transfers/operations';

/**
 * Loads the active asset's history and stake. While an empty history loads, a spinner is shown,
 * unless the load is an update in the background.
 */
export const loadActiveAsset =
  ({ isHistoryUpdate = false, isStakingUpdate = false } = {}): StoreOperation<Promise<unknown>> =>
  (dispatch, getState) => {
    const asset = activeAssetTokenBaseSelector(getState());
    const { symbol = '', contract, chain } = asset;
    return Promise.all([
      dispatch(getTransfersInfo(symbol, contract, chain, isHistoryUpdate)),
      isStakingToken(asset) && dispatch(getStakingInfo(isStakingUpdate)),
    ]);
  };
