import { ONE_DAY, ONE_HOUR, ONE_MONTH_MS, ONE_WEEK_MS, ONE_YEAR_MS } from '@/lib/time';
import type { ChartQuery } from '@/types/assets';

/** The values are also the labels that users read. */
export const EChartPeriods = {
  hour: '1H',
  day: '1D',
  week: '1W',
  month: '1M',
  year: '1Y',
  all: 'ALL',
} as const;
export type EChartPeriods = (typeof EChartPeriods)[keyof typeof EChartPeriods];

/** The length of time that a chart shows, in milliseconds. */
export const TIME_MAP: Record<EChartPeriods, number> = {
  '1H': ONE_HOUR,
  '1D': ONE_DAY,
  '1W': ONE_WEEK_MS,
  '1M': ONE_MONTH_MS,
  '1Y': ONE_YEAR_MS,
  ALL: 3 * ONE_YEAR_MS,
};

/** The time between two points of a chart: a number of minutes, a day ("1D") or a week ("1W"). */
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
