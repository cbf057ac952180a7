import { withoutGaps } from '@libs/http/rows';
import type { NftAssetRecord, NftPage } from '@/types/nft';
import { createSameAccountCheck } from '../createSameAccountCheck';
import { runLoad } from '../runLoad';
import {
  nftActiveAssetIdSelector,
  nftActiveTemplateIdSelector,
  nftTemplateAssetsSelector,
} from '../selectors/nft';
import type { StoreOperation } from '../state';
import {
  addTemplateAssetsActionCreator,
  setAssetHistoryActionCreator,
  setAssetHistoryLoadStatusActionCreator,
  setNFTActiveAssetActionCreator,
  setTemplateAssetsActionCreator,
} from './actions';
import { TEMPLATE_ASSETS_LIMIT } from './limits';
import { nftSource } from './nftSource';

/** Returns one page of the account's assets of a template. The first page is 1. */
export const getNFTTemplateAssets =
  (
    collectionName: string,
    templateId: string,
    page = 1,
    limit = TEMPLATE_ASSETS_LIMIT,
  ): StoreOperation<Promise<NftPage<NftAssetRecord>>> =>
  async (_dispatch, getState, { repositories }) => {
    const source = nftSource(getState, repositories);
    if (!source) return [];
    return source.nft.getNFTTemplateAssets(source.actor, collectionName, templateId, page, limit);
  };

/**
 * Adds the readable entries of a page of the account's assets to the store. Returns the whole page, or an
 * empty one if it cannot be loaded.
 */
export const loadMoreAssets =
  (
    collectionName: string,
    templateId: string,
    page: number,
  ): StoreOperation<Promise<NftPage<NftAssetRecord>>> =>
  async (dispatch, getState, { repositories }) => {
    if (!nftSource(getState, repositories)) return [];
    let loaded: NftPage<NftAssetRecord> = [];
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      read: () => dispatch(getNFTTemplateAssets(collectionName, templateId, page)),
      store: (more) => {
        loaded = more;
        const known = nftTemplateAssetsSelector(getState())[templateId]?.assets ?? [];
        const ids = new Set(known.map(({ asset_id }) => asset_id));
        const assets = withoutGaps(more).filter(({ asset_id }) => !ids.has(asset_id));
        dispatch(addTemplateAssetsActionCreator({ templateId, assets }));
      },
      failure: 'Error fetching template details',
    });
    return loaded;
  };

/**
 * Loads what the screen of a template shows: the first page of the account's assets, and the sales of
 * the selected asset. Resolves to false if the account has no asset of the template any more.
 */
export const loadTemplateAssetsAndSetActive =
  (collectionName: string, templateId: string): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) => {
    if (!nftSource(getState, repositories)) return true;
    let isHeld = true;
    let shown: string | undefined;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      read: () => dispatch(getNFTTemplateAssets(collectionName, templateId)).then(withoutGaps),
      store: (assets) => {
        dispatch(setTemplateAssetsActionCreator({ templateId, assets }));
        isHeld = assets.length > 0;
        // The user may have opened another template in the meantime.
        if (nftActiveTemplateIdSelector(getState()) !== templateId) return;
        const selected = nftActiveAssetIdSelector(getState());
        // The page also offers to send this asset. Collectors pay more for the first copies, so it is the last one.
        const shownAsset = assets.find(({ asset_id }) => asset_id === selected) ?? assets.at(-1);
        shown = shownAsset?.asset_id;
        if (shown) dispatch(setNFTActiveAssetActionCreator(shown));
      },
      failure: 'Error fetching template details',
    });
    if (shown) await dispatch(loadAssetHistory(shown));
    return isHeld;
  };

/** Loads the sales of an asset. */
export const loadAssetHistory =
  (assetId: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const source = nftSource(getState, repositories);
    if (!source) return;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setAssetHistoryLoadStatusActionCreator({ assetId, status })),
      read: () => source.nft.getNFTAssetHistory(assetId),
      store: (history) => dispatch(setAssetHistoryActionCreator({ assetId, history })),
      failure: 'Error fetching the sales of an NFT',
    });
  };
