import type { AccountAsset, TokenListEntry } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';

export interface TokensState {
  /** The token list with its market data. */
  all: TokenListEntry[];
  /** What the current account holds. */
  assets: AccountAsset[];
  /** Both statuses stand for both lists. */
  initLoadStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
}

export const DEFAULT_STATE_TOKENS: TokensState = { all: [], assets: [] };
