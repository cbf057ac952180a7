/*
 * Creates the action that carries the newly chosen asset to the reducer.
 */
import { EActiveAssetActions } from '@/types/actionTypes';
import { createAction } from '../createAction';
import type { AssetId } from './state';

export const setActiveAssetActionCreator = createAction<AssetId>(EActiveAssetActions.SET_ASSET);
