import Big, { type BigSource } from 'big.js';
import { FEE_FACTOR } from './wrapConstants';

// The results depend on which steps use decimals (`Big`) and which use doubles, so no step may be merged or
// reordered. Reserves and inputs are in a token's smallest unit, and results in whole tokens.

const MAX_ITERATIONS = 10;

const truncate = (value: Big): Big => value.round(0, Big.roundDown);

const shiftDown = (value: Big, precision: number): Big => value.times(`1e${-precision}`);

/**
 * Returns the amount that a constant-product pool pays after its fee, or 0 if one of its reserves is empty.
 */
export function compute_transfer(
  reserveIn: BigSource,
  reserveOut: BigSource,
  amountIn: BigSource,
  fee: number,
  precision: number,
): Big {
  const x = new Big(reserveIn);
  const y = new Big(reserveOut);
  if (x.lte(0) || y.lte(0)) return new Big(0);
  const out = y.minus(truncate(x.times(y).div(x.plus(amountIn))));
  const rate = new Big(fee).div(FEE_FACTOR);
  return shiftDown(truncate(out.minus(out.times(rate))), precision);
}

/** Repeats a step until the value no longer changes, or until the maximum number of iterations. */
function iterate(start: number, step: (value: number) => number): number {
  let value = start;
  for (let i = 0; i < MAX_ITERATIONS; i++) {
    const next = step(value);
    if (next === value) break;
    value = next;
  }
  return value;
}

/** Returns the StableSwap invariant of two reserves. */
function invariant(x: number, y: number, amplifier: number): number {
  const sum = x + y;
  return iterate(sum, (d) => {
    const p = Math.trunc((Math.trunc((d * d) / (2 * x)) * d) / (2 * y));
    return Math.trunc((2 * d * (amplifier * sum + p)) / ((2 * amplifier - 1) * d + 3 * p));
  });
}

/**
 * Returns the second reserve with which the invariant is still `d` after the first one has changed to `x`.
 */
function otherReserve(x: number, d: number, amplifier: number): number {
  const b = x + Math.trunc(d / (2 * amplifier)) - d;
  const c = Math.trunc((Math.trunc((d * d) / (2 * x)) * d) / (4 * amplifier));
  return iterate(d, (z) => truncate(new Big(z * z + c).div(2 * z + b)).toNumber());
}

/** Returns the amount that a StableSwap pool pays after its fee. The fee is at least one smallest unit. */
export function compute_transfer_curve(
  reserveIn: number,
  reserveOut: number,
  amountIn: number,
  fee: number,
  precision: number,
  amplifier: number,
): Big {
  if (amplifier === 0) return compute_transfer(reserveIn, reserveOut, amountIn, fee, precision);
  // Nothing can be taken from an empty pool, so the check below throws.
  const isEmpty = reserveIn <= 0 || reserveOut <= 0;
  const remaining = isEmpty
    ? reserveOut
    : otherReserve(reserveIn + amountIn, invariant(reserveIn, reserveOut, amplifier), amplifier);
  if (reserveOut <= remaining) throw new Error('curve: insufficient reserve out');
  const out = new Big(reserveOut - remaining);
  const feeAmount = truncate(out.times(fee).div(FEE_FACTOR).plus(1));
  return shiftDown(truncate(out.minus(feeAmount)), precision);
}

/** Returns the share `a * b / c`, never rounded up. */
export function compute_liquidity(
  a: BigSource,
  b: BigSource,
  c: BigSource,
  precision: number,
): number {
  return shiftDown(truncate(new Big(a).times(b).div(c)), precision).toNumber();
}

/** Returns the fee after a discount, which depends on the tier of `basis`. */
export function applyDiscountToFee(fee: number, basis: number): number {
  if (basis >= 10_000_000) return 0;
  if (basis >= 1_000_000) return fee * 0.33;
  if (basis >= 100_000) return fee * 0.66;
  return fee;
}
