import { withoutGaps } from '@libs/http/rows';
import type { NftAssetRecord, NftPage } from '@/types/nft';
import { rememberAccount } from '../rememberAccount';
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

/** One page, from 1, of the account's assets of a template. A failure reaches the caller. */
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

/** Stores a further page, and gives it back; without an answer an empty one. */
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
      isCurrent: rememberAccount(getState),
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
 * Loads what the screen of a template shows: the account's first assets of it, and one of them
 * closely. Resolves to false when the account holds none any more.
 */
export const loadTemplateAssetsAndSetActive =
  (collectionName: string, templateId: string): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) => {
    if (!nftSource(getState, repositories)) return true;
    let isHeld = true;
    let shown: string | undefined;
    await runLoad({
      isCurrent: rememberAccount(getState),
      read: () => dispatch(getNFTTemplateAssets(collectionName, templateId)).then(withoutGaps),
      store: (assets) => {
        dispatch(setTemplateAssetsActionCreator({ templateId, assets }));
        isHeld = assets.length > 0;
        // The user may have gone on to another template.
        if (nftActiveTemplateIdSelector(getState()) !== templateId) return;
        const chosen = nftActiveAssetIdSelector(getState());
        shown = (assets.find(({ asset_id }) => asset_id === chosen) ?? assets[0])?.asset_id;
        if (shown) dispatch(setNFTActiveAssetActionCreator(shown));
      },
      failure: 'Error fetching template details',
    });
    if (shown) await dispatch(loadAssetHistory(shown));
    return isHeld;
  };

/** The sales of one asset. */
export const loadAssetHistory =
  (assetId: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const source = nftSource(getState, repositories);
    if (!source) return;
    await runLoad({
      isCurrent: rememberAccount(getState),
      setStatus: (status) => dispatch(setAssetHistoryLoadStatusActionCreator({ assetId, status })),
      read: () => source.nft.getNFTAssetHistory(assetId),
      store: (history) => dispatch(setAssetHistoryActionCreator({ assetId, history })),
      failure: 'Error fetching the sales of an NFT',
    });
  };
