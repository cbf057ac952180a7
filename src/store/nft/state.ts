import type { EOrderTypes, ERequestStatusType, ESortTypes } from '@/types/enums';
import type {
  NftAccountSummary,
  NftAssetRecord,
  NftAssetSaleRecord,
  NftInventoryEntry,
  NftSaleRecord,
  NftTemplateRecord,
} from '@/types/nft';

export interface NftCollectionDetails {
  items?: {
    list?: NftTemplateRecord[];
    sort?: ESortTypes;
    order?: EOrderTypes;
    loadStatus?: ERequestStatusType;
    updateStatus?: ERequestStatusType;
  };
  activity?: {
    /** The newest sale comes first. */
    list?: NftSaleRecord[];
    /** The last page that was loaded. The first one is 1. */
    page?: number;
    hasMore?: boolean;
    updateStatus?: ERequestStatusType;
    loadMoreStatus?: ERequestStatusType;
  };
}

export interface NftState {
  /** What the account's NFTs are worth, by collection. */
  inventory: {
    /** Undefined until it has been loaded. */
    list?: NftInventoryEntry[];
    initLoadStatus?: ERequestStatusType;
    updateStatus?: ERequestStatusType;
  };
  /** The account's collections. The next two fields are the statuses of loading them. */
  collections: NftAccountSummary;
  initLoadStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
  /** What is on screen: the name of a collection, and the ids of a template and of an asset. */
  active?: { collection?: string; template?: string; asset?: string };
  /** The account's assets by template id. */
  templatesAssets: Record<string, { assets?: NftAssetRecord[] }>;
  /** The sales by asset id. */
  assetsHistory: Record<string, NftAssetSaleRecord[]>;
  /** The status of loading `assetsHistory`, by asset id. */
  assetsHistoryLoadStatus: Record<string, ERequestStatusType>;
  /** The details by collection name. */
  collectionsDetails: Record<string, NftCollectionDetails>;
}

export const DEFAULT_STATE_NFT: NftState = {
  inventory: {},
  collections: { templates: [], assets: '0', collections: [] },
  templatesAssets: {},
  assetsHistory: {},
  assetsHistoryLoadStatus: {},
  collectionsDetails: {},
};
