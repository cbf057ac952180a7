/*
 * Creates the three actions that carry the markets, grouped under string keys, and two separate
 * request statuses, one for the first load and one for updates, to the markets reducer.
 */
import { EMarketsActions } from '@/types/actionTypes';
import type { DexMarket } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';
import { createAction } from '../createAction';

export const setDexMarketsActionCreator = createAction<Record<string, DexMarket[]>>(
  EMarketsActions.SET_DEX_MARKETS,
);
export const setDexMarketsInitLoadStatusActionCreator = createAction<ERequestStatusType>(
  EMarketsActions.SET_DEX_MARKETS_LOAD_STATUS,
);
export const setDexMarketsUpdateStatusActionCreator = createAction<ERequestStatusType>(
  EMarketsActions.SET_DEX_MARKETS_UPDATE_STATUS,
);
