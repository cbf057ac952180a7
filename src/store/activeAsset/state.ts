import type { AccountAsset } from '@/types/assets';

/** Identifies an asset of the wallet. */
export type AssetId = Pick<AccountAsset, 'symbol' | 'contract' | 'chain'>;

/** The asset whose details, send or receive screens are open. */
export type ActiveAssetState = Partial<AssetId>;

export const DEFAULT_STATE_ACTIVE_ASSET: ActiveAssetState = {};
