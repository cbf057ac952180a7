import Big from 'big.js';
import { getNumberOfDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import type { PricePoint } from '@/store/selectors/charts';
import { MetricsSizes } from '@/theme/theme';

export const GRAPH_HEIGHT = 220;
/** The margin above the highest price and below the lowest. */
export const GRAPH_INSET = MetricsSizes.medium;
const PLOT_HEIGHT = GRAPH_HEIGHT - 2 * GRAPH_INSET;
const MIN_LINE_DISTANCE = 28;
export const GRID_LINES = Math.round(PLOT_HEIGHT / MIN_LINE_DISTANCE) + 1;

export function calculateDataStats(points: readonly PricePoint[]) {
  const values = points.length > 0 ? points.map(({ value }) => value) : [0];
  return { minData: Math.min(...values), maxData: Math.max(...values) };
}

/**
 * Returns evenly spaced prices from the highest to the lowest, with no more decimals than those two
 * have.
 */
export function generateNumbers(min: number, max: number, count: number): number[] {
  const decimals = Math.max(getNumberOfDecimalPlaces(min), getNumberOfDecimalPlaces(max));
  const span = new Big(max).minus(min);
  const gaps = Math.max(1, count - 1);
  return Array.from({ length: count }, (_, row) =>
    span
      .times(gaps - row)
      .div(gaps)
      .plus(min)
      .round(decimals, Big.roundHalfUp)
      .toNumber(),
  );
}

/** The points in chronological order with their coordinates. */
export interface Plot {
  points: PricePoint[];
  xs: number[];
  ys: number[];
}

/**
 * Computes the coordinates of the points. A single price, or one that never changed, lies in the
 * middle.
 */
export function plotPoints(data: readonly PricePoint[], width: number): Plot {
  const points = [...data].sort((a, b) => a.date.getTime() - b.date.getTime());
  const times = points.map(({ date }) => date.getTime());
  const { minData, maxData } = calculateDataStats(points);
  const share = (value: number, from = 0, to = 0) =>
    to > from ? (value - from) / (to - from) : 0.5;
  return {
    points,
    xs: times.map((time) => share(time, times[0], times.at(-1)) * width),
    ys: points.map(({ value }) => GRAPH_INSET + (1 - share(value, minData, maxData)) * PLOT_HEIGHT),
  };
}

export function nearestIndex(xs: readonly number[], x: number): number {
  'worklet';
  let low = 0;
  let high = xs.length - 1;
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if ((xs[middle] ?? 0) > x) high = middle;
    else low = middle;
  }
  return x - (xs[low] ?? 0) <= (xs[high] ?? 0) - x ? low : high;
}
