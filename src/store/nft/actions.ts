import {
  ENFTActions,
  ENFTCollectionDetailsActions,
  ENFTCollectionsActions,
  ENFTInventoryActions,
} from '@/types/actionTypes';
import type { EOrderTypes, ERequestStatusType, ESortTypes } from '@/types/enums';
import type {
  NftAccountSummary,
  NftAssetRecord,
  NftAssetSaleRecord,
  NftInventoryEntry,
  NftSaleRecord,
  NftTemplateRecord,
} from '@/types/nft';
import { createAction } from '../createAction';

type WithCollection<Change> = { collectionName: string } & Change;
type TemplateAssets = { templateId: string; assets: NftAssetRecord[] };

export const setNFTCollectionsActionCreator = createAction<NftAccountSummary>(
  ENFTCollectionsActions.SET_COLLECTIONS,
);
export const setNFTCollectionsInitLoadStatusActionCreator = createAction<ERequestStatusType>(
  ENFTCollectionsActions.SET_COLLECTIONS_LOAD_STATUS,
);
export const setNFTCollectionsUpdateStatusActionCreator = createAction<ERequestStatusType>(
  ENFTCollectionsActions.SET_COLLECTIONS_UPDATE_STATUS,
);

export const setNFTInventoryActionCreator = createAction<NftInventoryEntry[]>(
  ENFTInventoryActions.SET_INVENTORY,
);
export const setNFTInventoryInitLoadStatusActionCreator = createAction<ERequestStatusType>(
  ENFTInventoryActions.SET_INVENTORY_LOAD_STATUS,
);
export const setNFTInventoryUpdateStatusActionCreator = createAction<ERequestStatusType>(
  ENFTInventoryActions.SET_INVENTORY_UPDATE_STATUS,
);

export const setNFTActiveCollectionActionCreator = createAction<string>(
  ENFTCollectionDetailsActions.SET_ACTIVE_COLLECTION,
);
export const setNFTActiveTemplateActionCreator = createAction<string>(
  ENFTCollectionDetailsActions.SET_ACTIVE_TEMPLATE,
);
export const setNFTActiveAssetActionCreator = createAction<string>(
  ENFTCollectionDetailsActions.SET_ACTIVE_ASSET,
);
export const setCollectionItemsActionCreator = createAction<
  WithCollection<{ items: NftTemplateRecord[] }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ITEMS);
export const setCollectionItemsLoadStatusActionCreator = createAction<
  WithCollection<{ status: ERequestStatusType }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ITEMS_LOAD_STATUS);
export const setCollectionItemsUpdateStatusActionCreator = createAction<
  WithCollection<{ status: ERequestStatusType }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ITEMS_UPDATE_STATUS);
export const setCollectionItemsSortActionCreator = createAction<
  WithCollection<{ sort: ESortTypes; order: EOrderTypes }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ITEMS_SORT);
export const setCollectionActivityActionCreator = createAction<
  WithCollection<{ list: NftSaleRecord[] }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ACTIVITY);
export const setMoreCollectionActivityActionCreator = createAction<
  WithCollection<{ list: NftSaleRecord[] }>
>(ENFTCollectionDetailsActions.SET_MORE_COLLECTION_ACTIVITY);
export const setCollectionActivityPageActionCreator = createAction<
  WithCollection<{ page: number }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ACTIVITY_PAGE);
export const setCollectionActivityHasMoreActionCreator = createAction<
  WithCollection<{ hasMore: boolean }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ACTIVITY_HAS_MORE);
export const setCollectionActivityUpdateStatusActionCreator = createAction<
  WithCollection<{ status: ERequestStatusType }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ACTIVITY_UPDATE_STATUS);
export const setCollectionActivityLoadMoreStatusActionCreator = createAction<
  WithCollection<{ status: ERequestStatusType }>
>(ENFTCollectionDetailsActions.SET_COLLECTION_ACTIVITY_LOAD_MORE_STATUS);
export const setTemplateAssetsActionCreator = createAction<TemplateAssets>(
  ENFTCollectionDetailsActions.SET_TEMPLATE_ASSETS,
);
export const addTemplateAssetsActionCreator = createAction<TemplateAssets>(
  ENFTCollectionDetailsActions.ADD_TEMPLATE_ASSETS,
);
export const setAssetHistoryActionCreator = createAction<{
  assetId: string;
  history: NftAssetSaleRecord[];
}>(ENFTCollectionDetailsActions.SET_ASSET_HISTORY);
export const setAssetHistoryLoadStatusActionCreator = createAction<{
  assetId: string;
  status: ERequestStatusType;
}>(ENFTCollectionDetailsActions.SET_ASSET_HISTORY_LOAD_STATUS);

export const resetNFTAssetsActionCreator = createAction(ENFTActions.RESET_NFT_ASSETS);
