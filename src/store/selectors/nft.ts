import { weakMapMemoize } from 'reselect';
import type {
  NftAssetRecord,
  NftAssetSaleRecord,
  NftCollectionRecord,
  NftTemplateRecord,
} from '@/types/nft';
import type { NftCollectionDetails } from '../nft/state';
import type { RootState } from '../state';
import { createSelector } from './createSelector';
import { marketsTokensSelector } from './marketTokens';
import { sortTemplates } from './nftOrder';
import { mergeCollectionsWithInventory, prepareNFTBalance } from './nftPrices';

type Items = NonNullable<NftCollectionDetails['items']>;
type Activity = NonNullable<NftCollectionDetails['activity']>;

const EMPTY = {};
const NO_HISTORY: NftAssetSaleRecord[] = [];

export const nftCollectionsSelector = ({ nft }: RootState) => nft.collections.collections;
export const nftCollectionInitLoadStatusSelector = ({ nft }: RootState) => nft.initLoadStatus;
export const nftCollectionUpdateStatusSelector = ({ nft }: RootState) => nft.updateStatus;
export const nftInventorySelector = ({ nft }: RootState) => nft.inventory;
export const nftInventoryListSelector = ({ nft }: RootState) => nft.inventory.list;
export const nftCollectionDetailsSelector = ({ nft }: RootState) => nft.collectionsDetails;
export const nftActiveCollectionNameSelector = ({ nft }: RootState) => nft.active?.collection;
export const nftActiveTemplateIdSelector = ({ nft }: RootState) => nft.active?.template;
export const nftActiveAssetIdSelector = ({ nft }: RootState) => nft.active?.asset;
export const nftTemplateAssetsSelector = ({ nft }: RootState) => nft.templatesAssets;
export const nftAssetsHistorySelector = ({ nft }: RootState) => nft.assetsHistory;

/** Returns the account's collections with their prices. */
export const nftCollectionWithStatusesSelector = createSelector(
  [
    nftCollectionsSelector,
    nftInventoryListSelector,
    nftCollectionInitLoadStatusSelector,
    nftCollectionUpdateStatusSelector,
  ],
  (collections, inventory, initLoadStatus, updateStatus) => ({
    collections: mergeCollectionsWithInventory(collections, inventory),
    initLoadStatus,
    updateStatus,
  }),
);

/** Returns the value of the account's NFTs in the current currency. */
export const nftBalanceSelector = createSelector(
  [marketsTokensSelector, nftInventoryListSelector],
  prepareNFTBalance,
);

// Selectors for one collection

const detailsSelector = (state: RootState, name = ''): NftCollectionDetails => {
  const details = nftCollectionDetailsSelector(state);
  // "constructor" is a valid name of a collection.
  return (Object.hasOwn(details, name) && details[name]) || EMPTY;
};

export const nftCollectionItemsSelector = (state: RootState, name?: string): Items =>
  detailsSelector(state, name).items ?? EMPTY;
export const nftCollectionActivitySelector = (state: RootState, name?: string): Activity =>
  detailsSelector(state, name).activity ?? EMPTY;
/** Returns the ids of the collection's templates of which the account holds assets. */
export const nftCollectionTemplatesIds = ({ nft }: RootState, name: string): string[] =>
  nft.collections.templates
    .filter(({ collection_name }) => collection_name === name)
    .map(({ template_id }) => template_id);

const toSortAndOrder = weakMapMemoize(({ sort, order }: Items) => ({ sort, order }));
export const nftCollectionItemsSortAndOrderSelector = (name: string) => (state: RootState) =>
  toSortAndOrder(nftCollectionItemsSelector(state, name));

const withSortedList = weakMapMemoize((items: Items) => ({
  ...items,
  list: sortTemplates(items.list ?? [], items.sort, items.order),
}));
export const nftCollectionItemsSortedSelector = (name: string) => (state: RootState) =>
  withSortedList(nftCollectionItemsSelector(state, name));

// Selectors for the collection, the template and the asset that are on screen

export const nftActiveCollectionDetailsSelector = (state: RootState) =>
  detailsSelector(state, nftActiveCollectionNameSelector(state));
export const nftActiveCollectionItemsSelector = (state: RootState) =>
  nftCollectionItemsSelector(state, nftActiveCollectionNameSelector(state));
export const nftActiveCollectionActivitySelector = (state: RootState) =>
  nftCollectionActivitySelector(state, nftActiveCollectionNameSelector(state));

export const nftActiveCollectionSelector = createSelector(
  [nftCollectionsSelector, nftActiveCollectionNameSelector],
  (collections, name): Partial<NftCollectionRecord> =>
    collections.find(({ collection }) => collection.collection_name === name)?.collection ?? EMPTY,
);
export const nftActiveTemplateSelector = createSelector(
  [nftActiveCollectionItemsSelector, nftActiveTemplateIdSelector],
  ({ list }, id): Partial<NftTemplateRecord> =>
    list?.find(({ template_id }) => template_id === id) ?? EMPTY,
);
export const nftActiveTemplateAssetsSelector = (
  state: RootState,
): { assets?: NftAssetRecord[] } => {
  const id = nftActiveTemplateIdSelector(state);
  return (id && nftTemplateAssetsSelector(state)[id]) || EMPTY;
};
export const nftActiveAssetSelector = createSelector(
  [nftActiveTemplateAssetsSelector, nftActiveAssetIdSelector],
  ({ assets }, id): Partial<NftAssetRecord> =>
    assets?.find(({ asset_id }) => asset_id === id) ?? EMPTY,
);
export const nftActiveAssetHistoryStatusSelector = ({ nft }: RootState) =>
  nft.assetsHistoryLoadStatus[nft.active?.asset ?? ''];
export const nftActiveAssetHistorySelector = (state: RootState): NftAssetSaleRecord[] => {
  const id = nftActiveAssetIdSelector(state);
  return (id && nftAssetsHistorySelector(state)[id]) || NO_HISTORY;
};
