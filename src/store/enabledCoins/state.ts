import type { EnabledCoin } from '@/types/assets';

/** The coins that the bridge accepts at the moment. */
export type EnabledCoinsState = EnabledCoin[];

export const DEFAULT_STATE_ENABLED_COINS: EnabledCoinsState = [];
