import { initStatusAfterUpdate } from '@/lib/loadStatus';
import type { Action } from '../createAction';
import { keepIfEqual } from '../keepIfEqual';
import {
  addTemplateAssetsActionCreator,
  resetNFTAssetsActionCreator,
  setAssetHistoryActionCreator,
  setAssetHistoryLoadStatusActionCreator,
  setCollectionActivityActionCreator,
  setCollectionActivityHasMoreActionCreator,
  setCollectionActivityLoadMoreStatusActionCreator,
  setCollectionActivityPageActionCreator,
  setCollectionActivityUpdateStatusActionCreator,
  setCollectionItemsActionCreator,
  setCollectionItemsLoadStatusActionCreator,
  setCollectionItemsSortActionCreator,
  setCollectionItemsUpdateStatusActionCreator,
  setMoreCollectionActivityActionCreator,
  setNFTActiveAssetActionCreator,
  setNFTActiveCollectionActionCreator,
  setNFTActiveTemplateActionCreator,
  setNFTCollectionsActionCreator,
  setNFTCollectionsInitLoadStatusActionCreator,
  setNFTCollectionsUpdateStatusActionCreator,
  setNFTInventoryActionCreator,
  setNFTInventoryInitLoadStatusActionCreator,
  setNFTInventoryUpdateStatusActionCreator,
  setTemplateAssetsActionCreator,
} from './actions';
import { DEFAULT_STATE_NFT, type NftCollectionDetails, type NftState } from './state';

export function nftReducer(state = DEFAULT_STATE_NFT, action: Action): NftState {
  if (resetNFTAssetsActionCreator.match(action)) return DEFAULT_STATE_NFT;
  const changes =
    holdingsChanges(state, action) ??
    activeChanges(state, action) ??
    collectionChanges(state, action) ??
    templateChanges(state, action);
  return changes ? { ...state, ...changes } : state;
}

type Changes = Partial<NftState> | undefined;

function holdingsChanges(state: NftState, action: Action): Changes {
  const { collections, inventory } = state;
  if (setNFTCollectionsActionCreator.match(action)) {
    return { collections: keepIfEqual(collections, action.payload) };
  }
  if (setNFTCollectionsInitLoadStatusActionCreator.match(action)) {
    return { initLoadStatus: action.payload };
  }
  if (setNFTCollectionsUpdateStatusActionCreator.match(action)) {
    const initLoadStatus = initStatusAfterUpdate(state.initLoadStatus, action.payload);
    return { initLoadStatus, updateStatus: action.payload };
  }
  if (setNFTInventoryActionCreator.match(action)) {
    return { inventory: { ...inventory, list: keepIfEqual(inventory.list, action.payload) } };
  }
  if (setNFTInventoryInitLoadStatusActionCreator.match(action)) {
    return { inventory: { ...inventory, initLoadStatus: action.payload } };
  }
  if (setNFTInventoryUpdateStatusActionCreator.match(action)) {
    return { inventory: { ...inventory, updateStatus: action.payload } };
  }
  return undefined;
}

function activeChanges({ active }: NftState, action: Action): Changes {
  if (setNFTActiveCollectionActionCreator.match(action)) {
    return { active: { ...active, collection: action.payload } };
  }
  if (setNFTActiveTemplateActionCreator.match(action)) {
    return { active: { ...active, template: action.payload } };
  }
  if (setNFTActiveAssetActionCreator.match(action)) {
    return { active: { ...active, asset: action.payload } };
  }
  return undefined;
}

type WithCollection = { collectionName: string };

function collectionChanges({ collectionsDetails }: NftState, action: Action): Changes {
  const detailsOf = ({ collectionName: name }: WithCollection): NftCollectionDetails =>
    // "constructor" is a valid name of a collection.
    (Object.hasOwn(collectionsDetails, name) && collectionsDetails[name]) || {};
  const change = (payload: WithCollection, changes: NftCollectionDetails): Changes => {
    const details = { ...detailsOf(payload), ...changes };
    return { collectionsDetails: { ...collectionsDetails, [payload.collectionName]: details } };
  };
  const changeItems = (payload: WithCollection, changes: NftCollectionDetails['items']) =>
    change(payload, { items: { ...detailsOf(payload).items, ...changes } });
  const changeActivity = (payload: WithCollection, changes: NftCollectionDetails['activity']) =>
    change(payload, { activity: { ...detailsOf(payload).activity, ...changes } });

  if (setCollectionItemsActionCreator.match(action)) {
    const known = detailsOf(action.payload).items?.list;
    return changeItems(action.payload, { list: keepIfEqual(known, action.payload.items) });
  }
  if (setCollectionItemsLoadStatusActionCreator.match(action)) {
    return changeItems(action.payload, { loadStatus: action.payload.status });
  }
  if (setCollectionItemsUpdateStatusActionCreator.match(action)) {
    const { status } = action.payload;
    const { loadStatus } = detailsOf(action.payload).items ?? {};
    return changeItems(action.payload, {
      loadStatus: initStatusAfterUpdate(loadStatus, status),
      updateStatus: status,
    });
  }
  if (setCollectionItemsSortActionCreator.match(action)) {
    const { sort, order } = action.payload;
    return changeItems(action.payload, { sort, order });
  }

  if (setCollectionActivityActionCreator.match(action)) {
    return changeActivity(action.payload, { list: action.payload.list });
  }
  if (setMoreCollectionActivityActionCreator.match(action)) {
    const known = detailsOf(action.payload).activity?.list ?? [];
    return changeActivity(action.payload, { list: [...known, ...action.payload.list] });
  }
  if (setCollectionActivityPageActionCreator.match(action)) {
    return changeActivity(action.payload, { page: action.payload.page });
  }
  if (setCollectionActivityHasMoreActionCreator.match(action)) {
    return changeActivity(action.payload, { hasMore: action.payload.hasMore });
  }
  if (setCollectionActivityUpdateStatusActionCreator.match(action)) {
    return changeActivity(action.payload, { updateStatus: action.payload.status });
  }
  if (setCollectionActivityLoadMoreStatusActionCreator.match(action)) {
    return changeActivity(action.payload, { loadMoreStatus: action.payload.status });
  }
  return undefined;
}

function templateChanges(state: NftState, action: Action): Changes {
  const { templatesAssets, assetsHistory, assetsHistoryLoadStatus } = state;
  if (setTemplateAssetsActionCreator.match(action)) {
    const { templateId, assets } = action.payload;
    return { templatesAssets: { ...templatesAssets, [templateId]: { assets } } };
  }
  if (addTemplateAssetsActionCreator.match(action)) {
    const { templateId, assets: more } = action.payload;
    const assets = [...(templatesAssets[templateId]?.assets ?? []), ...more];
    return { templatesAssets: { ...templatesAssets, [templateId]: { assets } } };
  }
  if (setAssetHistoryActionCreator.match(action)) {
    const { assetId, history } = action.payload;
    return { assetsHistory: { ...assetsHistory, [assetId]: history } };
  }
  if (setAssetHistoryLoadStatusActionCreator.match(action)) {
    const { assetId, status } = action.payload;
    return { assetsHistoryLoadStatus: { ...assetsHistoryLoadStatus, [assetId]: status } };
  }
  return undefined;
}
