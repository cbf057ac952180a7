import { createSameAccountCheck } from '../createSameAccountCheck';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import {
  setNFTCollectionsActionCreator,
  setNFTCollectionsInitLoadStatusActionCreator,
  setNFTCollectionsUpdateStatusActionCreator,
  setNFTInventoryActionCreator,
  setNFTInventoryInitLoadStatusActionCreator,
  setNFTInventoryUpdateStatusActionCreator,
} from './actions';
import { nftSource } from './nftSource';

/** Loads how many NFTs the account holds, by collection and by template. */
export const loadNFTCollections =
  (isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const source = nftSource(getState, repositories);
    if (!source) return;
    const setStatus = isUpdate
      ? setNFTCollectionsUpdateStatusActionCreator
      : setNFTCollectionsInitLoadStatusActionCreator;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setStatus(status)),
      read: () => source.nft.getCollections(source.actor),
      store: (summary) => dispatch(setNFTCollectionsActionCreator(summary)),
      failure: 'Error fetching NFTs',
    });
  };

/** Loads what the account's NFTs are worth. */
export const loadNFTInventory =
  (isUpdate = false): StoreOperation<Promise<void>> =>
  async (dispatch, getState, { repositories }) => {
    const source = nftSource(getState, repositories);
    if (!source) return;
    const setStatus = isUpdate
      ? setNFTInventoryUpdateStatusActionCreator
      : setNFTInventoryInitLoadStatusActionCreator;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setStatus(status)),
      read: () => source.nft.getInventory(source.actor),
      store: (inventory) => inventory && dispatch(setNFTInventoryActionCreator(inventory)),
      failure: 'Error fetching NFT inventory',
    });
  };
