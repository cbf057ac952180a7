import type { DexMarket } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';

export interface MarketsState {
  /** The markets by the code of their bid token. */
  data?: Record<string, DexMarket[]>;
  initStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
}

export const DEFAULT_STATE_MARKETS: MarketsState = {};
