import type { StoreTokenId } from '@/services/networks/constants/storeTokenId';
import type { ERequestStatusType } from '@/types/enums';
import type { TavroTransfer, TransferRecord } from '@/types/history';

/** The history of one asset. */
export interface AssetTransfers {
  /** On Tavro these are `TavroTransfer`s, elsewhere `TransferRecord`s. */
  list?: TransferRecord[] | TavroTransfer[];
  initTransfersLoadStatus?: ERequestStatusType;
  transfersUpdateStatus?: ERequestStatusType;
  /** The status with which the last load ended, whether it was the first one or an update. */
  lastStatus?: ERequestStatusType;
}

/** Saved with the store. */
export type AssetsTransfersState = Record<StoreTokenId, AssetTransfers>;

export const DEFAULT_STATE_ASSETS_TRANSFERS: AssetsTransfersState = {};
