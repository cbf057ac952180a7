import type { ChartPoint } from '@/types/assets';
import type { ERequestStatusType } from '@/types/enums';

export interface ChartEntry {
  data?: ChartPoint[];
  initStatus?: ERequestStatusType;
  updateStatus?: ERequestStatusType;
}

/** The charts by period ("1D"), then by market pair ("NVX_XUSDC"). */
export type ChartsState = Record<string, Record<string, ChartEntry>>;

export const DEFAULT_STATE_CHARTS: ChartsState = {};
