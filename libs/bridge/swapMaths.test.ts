/*
 * Checks the pool formulas against exact results, so that a merged or reordered rounding step
 * shows up. Pool results are compared as strings, because a double could not hold all their
 * digits.
 */
import { expect, it } from 'vitest';
import {
  applyDiscountToFee,
  compute_liquidity,
  compute_transfer,
  compute_transfer_curve,
} from './swapMaths';

it.each([
  ['1000', '1000', '100', 0, '90'],
  ['1000', '1000', '100', 2, '0.9'],
  // These numbers have more digits than a double.
  [
    '123456789012345678901',
    '987654321098765432109',
    '1000000000000000001',
    8,
    '79119135721.69945605',
  ],
  ['0', '1000', '100', 0, '0'],
  ['0', '0', '0', 0, '0'],
])(
  'a pool with the reserves %s and %s that receives %s pays, with %i decimals, %s',
  (x, y, input, precision, output) => {
    expect(compute_transfer(x, y, input, 30, precision).toFixed()).toBe(output);
  },
);

// In the first row the other reserve falls to 990000, so 10000 leave the pool, less a fee of 30 +
// 1. The amplifier 0 selects the constant-product formula instead: 9901 less 29.703, cut to 9871.
it.each([
  [1_000_000, 1_000_000, 10_000, 0, 100, '9969'],
  [1_000_000, 1_000_000, 10_000, 0, 0, '9871'],
  [1000, 2000, 100, 2, 10, '1.06'],
  // This result contains rounding errors of doubles.
  [7e17, 9e17, 3e15, 6, 200, '2994779392.141128'],
])(
  'a StableSwap pool with the reserves %d and %d that receives %d pays, with %i decimals and the amplifier %d, %s',
  (x, y, input, precision, amplifier, output) => {
    expect(compute_transfer_curve(x, y, input, 30, precision, amplifier).toFixed()).toBe(output);
  },
);

// `compute_transfer` returns 0 for an empty reserve, but this function throws. In the last row the
// reserve stays at 1000, so nothing would be paid.
it.each([
  [0, 0, 100],
  [0, 1000, 100],
  [1000, 0, 100],
  [1000, 1000, 0],
])('a StableSwap pool with the reserves %d and %d that receives %d throws', (x, y, input) => {
  expect(() => compute_transfer_curve(x, y, input, 30, 0, 100)).toThrow(
    'curve: insufficient reserve out',
  );
});

it('rounds a share down', () => {
  // 1000 * 2 / 3 is cut to 666 before the shift by two decimals; rounding to the nearest unit
  // would give 6.67.
  expect(compute_liquidity(1000, 2, 3, 2)).toBe(6.66);
});

it('discounts a fee by tiers', () => {
  const bases = [99_999, 100_000, 999_999, 1_000_000, 10_000_000];
  expect(bases.map((basis) => applyDiscountToFee(100, basis))).toEqual([100, 66, 66, 33, 0]);
});
