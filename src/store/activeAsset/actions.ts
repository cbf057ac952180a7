import { EActiveAssetActions } from '@/types/actionTypes';
import type { AccountAsset } from '@/types/assets';
import { createAction } from '../createAction';

/** What tells one asset of the wallet from another. */
export type AssetId = Pick<AccountAsset, 'symbol' | 'contract' | 'chain'>;

export const setActiveAssetActionCreator = createAction<AssetId>(EActiveAssetActions.SET_ASSET);
