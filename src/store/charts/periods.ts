import type { ChartQuery } from '@/types/assets';

/** Their texts are the labels too. */
export const EChartPeriods = {
  hour: '1H',
  day: '1D',
  week: '1W',
  month: '1M',
  year: '1Y',
  all: 'ALL',
} as const;
export type EChartPeriods = (typeof EChartPeriods)[keyof typeof EChartPeriods];

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** How far back a chart begins, in milliseconds. */
export const TIME_MAP: Record<EChartPeriods, number> = {
  '1H': HOUR,
  '1D': DAY,
  '1W': 7 * DAY,
  '1M': 31 * DAY,
  '1Y': 365 * DAY,
  ALL: 3 * 365 * DAY,
};

/** The time between two points: minutes, or a day or a week. */
export const INTERVALS_MAP: Record<EChartPeriods, string> = {
  '1H': '1',
  '1D': '30',
  '1W': '120',
  '1M': '720',
  '1Y': '1D',
  ALL: '1W',
};

const MAX_LIMIT = 1000;

export function buildChartParams(period: EChartPeriods): Omit<ChartQuery, 'symbol'> {
  const now = Date.now();
  return {
    interval: INTERVALS_MAP[period],
    from: new Date(now - TIME_MAP[period]).toISOString(),
    to: new Date(now).toISOString(),
    limit: MAX_LIMIT,
  };
}
