import Big from 'big.js';
import { getNumberOfDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import type { PricePoint } from '@/store/selectors/charts';
import { MetricsSizes } from '@/theme/theme';

export const GRAPH_HEIGHT = 220;
/** The margin above the highest price and below the lowest. */
export const GRAPH_INSET = MetricsSizes.medium;
const PLOT_HEIGHT = GRAPH_HEIGHT - 2 * GRAPH_INSET;
const PREFERRED_LINE_DISTANCE = 28;
/** The number of lines in the grid. */
export const GRID_LINES = Math.round(PLOT_HEIGHT / PREFERRED_LINE_DISTANCE) + 1;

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
 * Computes the coordinates of the points. A single point lies in the middle, and so does the line
 * if the price never changed.
 */
export function plotPoints(data: readonly PricePoint[], width: number): Plot {
  const points = [...data].sort((a, b) => a.date.getTime() - b.date.getTime());
  const times = points.map(({ date }) => date.getTime());
  const { minData, maxData } = calculateDataStats(points);
  /** Returns 0 for the start of the range, 1 for its end, and 0.5 if it has no length. */
  const positionIn = (value: number, start = 0, end = 0) =>
    end > start ? (value - start) / (end - start) : 0.5;
  return {
    points,
    xs: times.map((time) => positionIn(time, times[0], times.at(-1)) * width),
    ys: points.map(
      ({ value }) => GRAPH_INSET + (1 - positionIn(value, minData, maxData)) * PLOT_HEIGHT,
    ),
  };
}

/**
 * Returns the index of the coordinate that is nearest to `x`. The coordinates are in ascending
 * order.
 */
export function nearestIndex(xs: readonly number[], x: number): number {
  'worklet';
  let low = 0;
  let high = xs.length - 1;
  while (high - low > 1) {
    const middle = Math.floor((low + high) / 2);
    if ((xs[middle] ?? 0) > x) high = middle;
    else low = middle;
  }
  return x - (xs[low] ?? 0) <= (xs[high] ?? 0) - x ? low : high;
}
