import { expect, test } from 'vitest';
import { curveThrough } from './curve';
import { displayPrice } from './displayPrice';
import { generateNumbers, nearestIndex, plotPoints } from './scale';

test.each([
  [0.0123, 0.0456, [0.0456, 0.0401, 0.0345, 0.029, 0.0234, 0.0179, 0.0123]],
  [1, 2, [2, 2, 1]],
  [1e-12, 2.5e-12, [2.5e-12, 1.8e-12, 1e-12]],
  [3, 7, [7]],
])('the labels from %d to %d have no more decimals than these two prices', (min, max, labels) => {
  expect(generateNumbers(min, max, labels.length)).toEqual(labels);
});

test('points are placed by their time, so that a gap in trading is visible', () => {
  const at = (hour: number, value: number) => ({ date: new Date(hour * 3_600_000), value });
  const { xs, ys } = plotPoints([at(10, 3), at(0, 1), at(1, 2)], 100);
  expect({ xs, ys }).toEqual({ xs: [0, 10, 100], ys: [200, 110, 20] });
});

test.each([
  [-5, 0],
  [4, 0],
  [6, 1],
  [54, 1],
  [56, 2],
  [900, 2],
])('a finger at %d selects the nearest point, which is number %d', (x, index) => {
  expect(nearestIndex([0, 10, 100], x)).toBe(index);
});

test('the curve never goes above the highest or below the lowest price', () => {
  const path = curveThrough([0, 1, 50, 51, 100], [200, 20, 20, 200, 190]);
  const ys = (path.match(/[-\d.]+/g) ?? []).map(Number).filter((_, i) => i % 2 === 1);
  expect([Math.min(...ys), Math.max(...ys)]).toEqual([20, 200]);
});

test.each([
  [0.0012345, 4, 'USD', '$0.0012'],
  [0.00125, 4, 'EUR', '€0.0013'],
  [2.5, 9, 'USD', '$2.500000000'],
  [1e-12, 4, 'USD', '$0.000000000001'],
  [undefined, 4, 'USD', '$ -'],
])('a price of %s with %d decimals in %s is shown as %s', (price, decimals, currency, text) => {
  expect(displayPrice(price, decimals, currency)).toBe(text);
});
