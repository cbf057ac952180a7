/*
 * Creates the action that carries the bridge's coins, already described from the wallet's records.
 */
import { EEnabledCoinsActions } from '@/types/actionTypes';
import type { EnabledCoin } from '@/types/assets';
import { createAction } from '../createAction';

export const setEnabledCoinsActionCreator = createAction<EnabledCoin[]>(
  EEnabledCoinsActions.SET_ENABLED_COINS,
);
