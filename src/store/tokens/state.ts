import type { AccountAsset, TokenListEntry } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';

export interface TokensState {
  /** The token list with its market data. */
  all: TokenListEntry[];
  /** The balances of the current account. */
  assets: AccountAsset[];
  /**
   * Set when the balances have arrived: without it, an empty `assets` does not mean that nothing is
   * held.
   */
  hasAssets?: boolean;
  /** Set while `assets` has only the coin of an EVM network, since its tokens were never read. */
  lacksTokens?: boolean;
  /** Like `updateStatus`, the status of both lists together. */
  initLoadStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
  /** The status with which the last load of either kind ended. */
  lastStatus?: ERequestStatusType;
}

export const DEFAULT_STATE_TOKENS: TokensState = { all: [], assets: [] };
