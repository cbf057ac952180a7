import { normalizeZ } from '@noble/curves/abstract/curve.js';
import { FpInvertBatch } from '@noble/curves/abstract/modular.js';
import { secp256k1 } from '@noble/curves/secp256k1.js';

// A scan derives hundreds of public keys. An addition in affine coordinates is the cheapest but for
// its division, and many of them can share one. NOT in constant time: never for private keys.

const { Point } = secp256k1;
const { Fp } = Point;
const PRIME = Fp.ORDER;

export interface Affine {
  x: bigint;
  y: bigint;
}

/** Bits of a factor that one row of the table stands for. */
const WINDOW = 5;
const ROWS = Math.ceil(256 / WINDOW);
const DIGITS = 2 ** WINDOW;

/** The coordinates of the sums may be negative. */
function addPairs(pairs: readonly [Affine, Affine][]): Affine[] {
  const inverses = FpInvertBatch(
    Fp,
    pairs.map(([a, b]) => Fp.create(b.x - a.x)),
  );
  return pairs.map(([a, b], index) => {
    const inverse = inverses[index];
    // As unlikely as guessing a key.
    if (!inverse) throw new Error('Two points of a sum coincide');
    const slope = ((b.y - a.y) * inverse) % PRIME;
    const x = (slope * slope - a.x - b.x) % PRIME;
    return { x, y: (slope * (a.x - x) - a.y) % PRIME };
  });
}

/** Halves all lists together, until each is one point. */
function sumEach(lists: Affine[][]): Affine[] {
  while (lists.some(({ length }) => length > 1)) {
    const pairs: [Affine, Affine][] = [];
    const owners: Affine[][] = [];
    for (const list of lists) {
      while (list.length > 1) {
        pairs.push([list.pop(), list.pop()] as [Affine, Affine]);
        owners.push(list);
      }
    }
    for (const [index, sum] of addPairs(pairs).entries()) owners[index]?.push(sum);
  }
  return lists.flat();
}

/** `table[digit][row]` is the base point times `digit * DIGITS ** row`; nothing for a zero. */
let table: Affine[][] | undefined;

function buildTable(): Affine[][] {
  const powers = [Point.BASE];
  for (let point = Point.BASE; powers.length < ROWS * WINDOW; powers.push(point)) {
    point = point.double();
  }
  const timesTwoTo = (bit: number) =>
    normalizeZ(
      Point,
      powers.filter((_, index) => index % WINDOW === bit),
    ).map((point) => point.toAffine());
  const [once, twice] = [timesTwoTo(0), timesTwoTo(1)];
  const multiples = [[], once, twice];
  for (let last = twice; multiples.length < DIGITS; multiples.push(last)) {
    last = addPairs(last.map((point, row) => [point, once[row] as Affine]));
  }
  return multiples;
}

/** For each factor of 256 bits: `origin` plus so many times the base point, as a compressed key. */
export function offsetPublicKeys(origin: Affine, factors: readonly bigint[]): Uint8Array[] {
  table ??= buildTable();
  const multiples = table;
  const terms = factors.map((factor) => {
    const digits = [...factor.toString(DIGITS)].reverse();
    return [
      origin,
      ...digits.flatMap((digit, row) => multiples[Number.parseInt(digit, DIGITS)]?.[row] ?? []),
    ];
  });
  // The library refuses to encode a point that is not on the curve.
  return sumEach(terms).map(({ x, y }) =>
    Point.fromAffine({ x: Fp.create(x), y: Fp.create(y) }).toBytes(true),
  );
}
