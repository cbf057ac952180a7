import type { AccountAsset, TokenListEntry } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';

export interface TokensState {
  /** The token list with its market data. */
  all: TokenListEntry[];
  /** The balances of the current account. */
  assets: AccountAsset[];
  /** Whether the balances have arrived. Only then does an empty `assets` mean that the account has none. */
  hasAssets?: boolean;
  /** Whether `assets` lacks balances that could not be read yet. */
  lacksAssets?: boolean;
  /** This status and `updateStatus` are those of both lists together. */
  initLoadStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
  /** The status with which the last load ended, whether it was the first one or an update. */
  lastStatus?: ERequestStatusType;
}

export const DEFAULT_STATE_TOKENS: TokensState = { all: [], assets: [] };
