import { weakMapMemoize } from 'reselect';
import { utcTimestampToDate } from '@/lib/time';
import type { EChartPeriods } from '../charts/periods';
import type { ChartEntry } from '../charts/state';
import type { RootState } from '../state';

export interface PricePoint {
  date: Date;
  value: number;
}

const NO_CHART: ChartEntry = {};
const NO_CANDLES: NonNullable<ChartEntry['data']> = [];

export const chartsSelector = ({ charts }: RootState) => charts;

const toPoints = weakMapMemoize((candles: typeof NO_CANDLES): PricePoint[] =>
  candles
    .map(({ time, close }) => ({
      date: typeof time === 'string' ? utcTimestampToDate(time) : new Date(time),
      value: close,
    }))
    .filter(({ date }) => !Number.isNaN(date.getTime())),
);

const toChart = weakMapMemoize(({ data = NO_CANDLES, ...statuses }: ChartEntry) => ({
  ...statuses,
  data: toPoints(data),
}));

export const chartForPeriodAndSymbolSelector =
  (period: EChartPeriods, pair: string) => (state: RootState) =>
    toChart(chartsSelector(state)[period]?.[pair] ?? NO_CHART);
