import type { EnabledCoin } from '@/types/assets';

/** The coins that the bridge takes at the moment. */
export type EnabledCoinsState = EnabledCoin[];

export const DEFAULT_STATE_ENABLED_COINS: EnabledCoinsState = [];
