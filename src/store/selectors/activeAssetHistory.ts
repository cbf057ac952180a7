import { isRequestPending } from '@/lib/loadStatus';
import { generateStoreTokenID } from '@/services/networks/constants/storeTokenId';
import type { ERequestStatusType } from '@/types/enums';
import type { RootState } from '../state';
import type { AssetTransfers } from '../transfers/state';
import { activeAssetTokenBaseSelector } from './activeAsset';
import { isStakingToken } from './stakedAmounts';
import {
  stakeQuantityLoadStatusSelector,
  stakeQuantityUpdateStatusSelector,
  unstakeInfoLoadStatusSelector,
  unstakeInfoUpdateStatusSelector,
} from './staking';
import type { TokenIdentity } from './tokenIdentity';

const NO_TRANSFERS: AssetTransfers = {};

export const assetsTransfersSelector = ({ assetsTransfers }: RootState) => assetsTransfers;

export const activeAssetTransfersInfoSelector = (state: RootState): AssetTransfers => {
  const { symbol = '', contract, chain } = activeAssetTokenBaseSelector(state);
  const id = generateStoreTokenID(symbol, contract, chain);
  return assetsTransfersSelector(state)[id] ?? NO_TRANSFERS;
};
export const activeAssetTransfersLoadStatusSelector = (state: RootState) =>
  activeAssetTransfersInfoSelector(state).initTransfersLoadStatus;
export const activeAssetTransfersUpdateStatusSelector = (state: RootState) =>
  activeAssetTransfersInfoSelector(state).transfersUpdateStatus;

type Status = ERequestStatusType | undefined;

/** Tells whether any data for the asset's details screen are being loaded. */
export const isActiveAssetDataPending = (
  asset: TokenIdentity,
  transfers: Status,
  stake: Status,
  unstake: Status,
): boolean =>
  isRequestPending(transfers) ||
  (isStakingToken(asset) && (isRequestPending(stake) || isRequestPending(unstake)));

export const isActiveAssetDataInitStatusPendingSelector = (state: RootState) =>
  isActiveAssetDataPending(
    activeAssetTokenBaseSelector(state),
    activeAssetTransfersLoadStatusSelector(state),
    stakeQuantityLoadStatusSelector(state),
    unstakeInfoLoadStatusSelector(state),
  );
export const isActiveAssetDataUpdateStatusPendingSelector = (state: RootState) =>
  isActiveAssetDataPending(
    activeAssetTokenBaseSelector(state),
    activeAssetTransfersUpdateStatusSelector(state),
    stakeQuantityUpdateStatusSelector(state),
    unstakeInfoUpdateStatusSelector(state),
  );
