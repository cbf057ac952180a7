import { EAssetsTransfersActions } from '@/types/actionTypes';
import type { ERequestStatusType } from '@/types/enums';
import type { TavroTransfer, TransferRecord } from '@/types/history';
import type { AssetId } from '../activeAsset/state';
import { createAction } from '../createAction';

type AssetStatus = AssetId & { status: ERequestStatusType };

export const setAssetsTransfersActionCreator = createAction<
  AssetId & { transfers: TransferRecord[] | TavroTransfer[] }
>(EAssetsTransfersActions.SET_TRANSFERS_INFO);
export const setTransfersInitLoadStatusActionCreator = createAction<AssetStatus>(
  EAssetsTransfersActions.SET_TRANSFERS_LOAD_STATUS,
);
export const setTransfersUpdateStatusActionCreator = createAction<AssetStatus>(
  EAssetsTransfersActions.SET_TRANSFERS_UPDATE_STATUS,
);
export const resetTransfersActionCreator = createAction(EAssetsTransfersActions.RESET_TRANSFERS);
