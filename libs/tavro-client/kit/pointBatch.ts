import { normalizeZ } from '@noble/curves/abstract/curve.js';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { hexToBytes } from '@noble/hashes/utils.js';

// A scan for used addresses derives hundreds of public keys, which means many additions of points. In affine
// coordinates an addition is cheap except for its division, and many additions can share one division
// (Montgomery's trick). This is NOT constant-time: never use it for private keys.

const { Point } = secp256k1;
const { Fp } = Point;
const PRIME = Fp.ORDER;

/** The coordinates may be negative until a key is encoded. */
export interface Affine {
  x: bigint;
  y: bigint;
}

/** Returns the sums of the first and the second point, the third and the fourth, and so on. */
function addPairs(points: readonly Affine[]): Affine[] {
  const count = points.length / 2;
  const differences: bigint[] = [];
  const products: bigint[] = [];
  let product = 1n;
  for (let pair = 0; pair < count; pair++) {
    const difference = (points[2 * pair + 1] as Affine).x - (points[2 * pair] as Affine).x;
    differences.push(difference);
    products.push(product);
    product = (product * difference) % PRIME;
  }
  // This throws if two points of a sum are equal, which is as unlikely as guessing a key.
  let inverse = Fp.inv(Fp.create(product));
  const sums: Affine[] = [];
  for (let pair = count - 1; pair >= 0; pair--) {
    const a = points[2 * pair] as Affine;
    const b = points[2 * pair + 1] as Affine;
    const slope = ((b.y - a.y) * inverse * (products[pair] as bigint)) % PRIME;
    inverse = (inverse * (differences[pair] as bigint)) % PRIME;
    const x = (slope * slope - a.x - b.x) % PRIME;
    sums.push({ x, y: (slope * (a.x - x) - a.y) % PRIME });
  }
  return sums.reverse();
}

/** Adds up each list. All lists are halved together until each is a single point. */
function sumEach(lists: Affine[][]): Affine[] {
  while (lists.some(({ length }) => length > 1)) {
    // If the number of points is odd, the first one waits for the next round.
    const pairs = lists.map((list) => list.splice(list.length % 2));
    const sums = addPairs(([] as Affine[]).concat(...pairs));
    for (const [index, { length }] of pairs.entries()) {
      lists[index]?.push(...sums.splice(0, length / 2));
    }
  }
  return lists.flat();
}

/** A factor is split into digits of this many bits. */
const DIGIT_BITS = 6;
/** The digits cover the 256 bits of a factor and a carry. */
const DIGIT_COUNT = Math.ceil(257 / DIGIT_BITS);
const RADIX = 2 ** DIGIT_BITS;
/** Larger digits are written as a carry and a negative digit, because negating a point costs nothing. */
const MAX_DIGIT = RADIX / 2;

/**
 * `table[digit][position]` is the base point times `digit * RADIX ** position`. It is undefined for digit 0.
 */
let table: Affine[][] | undefined;

function buildTable(): Affine[][] {
  const powers = [Point.BASE];
  for (let point = Point.BASE; powers.length < DIGIT_COUNT * DIGIT_BITS; powers.push(point)) {
    point = point.double();
  }
  const affine = normalizeZ(Point, powers).map((point) => point.toAffine());
  const multiples: Affine[][] = [[]];
  // Each step adds the multiple for a power of two, and its sums with all smaller multiples. The last power
  // is `MAX_DIGIT`, so it needs no sums.
  for (let bit = 0; bit < DIGIT_BITS; bit++) {
    const power = affine.filter((_, index) => index % DIGIT_BITS === bit);
    const smaller = bit < DIGIT_BITS - 1 ? multiples.flat() : [];
    const sums = addPairs(smaller.flatMap((point, i) => [point, power[i % DIGIT_COUNT] as Affine]));
    multiples.push(power);
    while (sums.length > 0) multiples.push(sums.splice(0, DIGIT_COUNT));
  }
  return multiples;
}

/** Returns the points of the table whose sum is the base point times the factor. */
function termsOf(factor: bigint): Affine[] {
  table ??= buildTable();
  const bits = factor.toString(2).padStart(DIGIT_COUNT * DIGIT_BITS, '0');
  const terms: Affine[] = [];
  for (let position = 0, carry = 0; position < DIGIT_COUNT; position++) {
    const end = bits.length - position * DIGIT_BITS;
    const digit = Number.parseInt(bits.slice(end - DIGIT_BITS, end), 2) + carry;
    carry = digit > MAX_DIGIT ? 1 : 0;
    const point = table[carry ? RADIX - digit : digit]?.[position];
    if (point) terms.push(carry ? { x: point.x, y: -point.y } : point);
  }
  return terms;
}

function compressed({ x, y }: Affine): Uint8Array {
  // This check is worth its time, because coins that are sent to a wrong key are lost.
  if ((y * y - x * x * x - 7n) % PRIME !== 0n) throw new Error('The point is not on the curve');
  const parity = Fp.create(y) % 2n === 0n ? '02' : '03';
  return hexToBytes(parity + Fp.create(x).toString(16).padStart(64, '0'));
}

/** Returns a compressed key for each factor of 256 bits: `origin` plus the base point times the factor. */
export const offsetPublicKeys = (origin: Affine, factors: readonly bigint[]): Uint8Array[] =>
  sumEach(factors.map((factor) => [origin, ...termsOf(factor)])).map(compressed);
