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
    /** Newest sale first. */
    list?: NftSaleRecord[];
    /** The last one that was loaded, from 1. */
    page?: number;
    hasMore?: boolean;
    updateStatus?: ERequestStatusType;
    loadMoreStatus?: ERequestStatusType;
  };
}

export interface NftState {
  inventory: {
    list: NftInventoryEntry[];
    initLoadStatus?: ERequestStatusType;
    updateStatus?: ERequestStatusType;
  };
  /** With the two statuses that follow. */
  collections: NftAccountSummary;
  initLoadStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
  /** What the user looks at: a collection's name, the ids of a template and of an asset. */
  active?: { collection?: string; template?: string; asset?: string };
  /** By template id. */
  templatesAssets: Record<string, { assets?: NftAssetRecord[] }>;
  /** By asset id. */
  assetsHistory: Record<string, NftAssetSaleRecord[]>;
  /** By asset id. */
  assetsHistoryLoadStatus: Record<string, ERequestStatusType>;
  /** By collection name. */
  collectionsDetails: Record<string, NftCollectionDetails>;
}

export const DEFAULT_STATE_NFT: NftState = {
  inventory: { list: [] },
  collections: { templates: [], assets: '0', collections: [] },
  templatesAssets: {},
  assetsHistory: {},
  assetsHistoryLoadStatus: {},
  collectionsDetails: {},
};
