import { normalizeZ } from '@noble/curves/abstract/curve.js';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { hexToBytes } from '@noble/hashes/utils.js';

// A scan derives hundreds of public keys. An addition in affine coordinates is the cheapest but for
// its division, and many of them can share one. NOT in constant time: never for private keys.

const { Point } = secp256k1;
const { Fp } = Point;
const PRIME = Fp.ORDER;

/** Until a key is encoded, its coordinates may be negative. */
export interface Affine {
  x: bigint;
  y: bigint;
}

/** The sums of the first and the second point, the third and the fourth, and so on. */
function addPairs(points: readonly Affine[]): Affine[] {
  const count = points.length / 2;
  const runs: bigint[] = [];
  const products: bigint[] = [];
  let product = 1n;
  for (let pair = 0; pair < count; pair++) {
    const run = (points[2 * pair + 1] as Affine).x - (points[2 * pair] as Affine).x;
    runs.push(run);
    products.push(product);
    product = (product * run) % PRIME;
  }
  // It throws if two points of a sum coincide, which is as unlikely as guessing a key.
  let inverse = Fp.inv(Fp.create(product));
  const sums: Affine[] = [];
  for (let pair = count - 1; pair >= 0; pair--) {
    const a = points[2 * pair] as Affine;
    const b = points[2 * pair + 1] as Affine;
    const slope = ((b.y - a.y) * inverse * (products[pair] as bigint)) % PRIME;
    inverse = (inverse * (runs[pair] as bigint)) % PRIME;
    const x = (slope * slope - a.x - b.x) % PRIME;
    sums.push({ x, y: (slope * (a.x - x) - a.y) % PRIME });
  }
  return sums.reverse();
}

/** Halves all lists together, until each is one point. */
function sumEach(lists: Affine[][]): Affine[] {
  while (lists.some(({ length }) => length > 1)) {
    const pairs = lists.map((list) => list.splice(list.length % 2));
    const sums = addPairs(([] as Affine[]).concat(...pairs));
    for (const [index, { length }] of pairs.entries()) {
      lists[index]?.push(...sums.splice(0, length / 2));
    }
  }
  return lists.flat();
}

/** Bits of a factor that one row of the table stands for. */
const WINDOW = 6;
const ROWS = Math.ceil(257 / WINDOW);
const RADIX = 2 ** WINDOW;
/** Digits run from minus to plus this one, since a point's negative costs nothing. */
const LARGEST_DIGIT = RADIX / 2;

/** `table[digit][row]` is the base point times `digit * RADIX ** row`; nothing for a zero. */
let table: Affine[][] | undefined;

function buildTable(): Affine[][] {
  const powers = [Point.BASE];
  for (let point = Point.BASE; powers.length < ROWS * WINDOW; powers.push(point)) {
    point = point.double();
  }
  const affine = normalizeZ(Point, powers).map((point) => point.toAffine());
  const multiples: Affine[][] = [[]];
  // Each power of two, and its sums with all smaller digits.
  for (let bit = 0; bit < WINDOW; bit++) {
    const power = affine.filter((_, index) => index % WINDOW === bit);
    const smaller = bit < WINDOW - 1 ? multiples.flat() : [];
    const sums = addPairs(smaller.flatMap((point, i) => [point, power[i % ROWS] as Affine]));
    multiples.push(power);
    while (sums.length > 0) multiples.push(sums.splice(0, ROWS));
  }
  return multiples;
}

/** Points of the table whose sum is the base point times the factor. */
function termsOf(factor: bigint): Affine[] {
  table ??= buildTable();
  const bits = factor.toString(2).padStart(ROWS * WINDOW, '0');
  const terms: Affine[] = [];
  for (let row = 0, carry = 0; row < ROWS; row++) {
    const end = bits.length - row * WINDOW;
    const digit = Number.parseInt(bits.slice(end - WINDOW, end), 2) + carry;
    carry = digit > LARGEST_DIGIT ? 1 : 0;
    const point = table[carry ? RADIX - digit : digit]?.[row];
    if (point) terms.push(carry ? { x: point.x, y: -point.y } : point);
  }
  return terms;
}

function compressed({ x, y }: Affine): Uint8Array {
  // Coins that are sent to a miscalculated key are lost.
  if ((y * y - x * x * x - 7n) % PRIME !== 0n) throw new Error('The point is not on the curve');
  const parity = Fp.create(y) % 2n === 0n ? '02' : '03';
  return hexToBytes(parity + Fp.create(x).toString(16).padStart(64, '0'));
}

/** For each factor of 256 bits: `origin` plus so many times the base point, as a compressed key. */
export const offsetPublicKeys = (origin: Affine, factors: readonly bigint[]): Uint8Array[] =>
  sumEach(factors.map((factor) => [origin, ...termsOf(factor)])).map(compressed);
