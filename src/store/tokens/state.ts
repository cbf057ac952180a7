import type { AccountAsset, TokenListEntry } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';

export interface TokensState {
  /** The token list with its market data. */
  all: TokenListEntry[];
  /** What the current account holds. */
  assets: AccountAsset[];
  /** Set when the balances have arrived: without it, an empty `assets` does not mean that nothing is held. */
  hasAssets?: boolean;
  /** Set while `assets` has the coin of an EVM network, and its tokens have never been read. */
  lacksTokens?: boolean;
  /** Both statuses stand for both lists. */
  initLoadStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
  /** How the load that ended last went, whichever of the two it was. */
  lastStatus?: ERequestStatusType;
}

export const DEFAULT_STATE_TOKENS: TokensState = { all: [], assets: [] };
