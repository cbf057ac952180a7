import { expect, test } from 'vitest';
import { BN } from './bn';

test('reads whole numbers of any size, decimal or hexadecimal', () => {
  const large = '123456789012345678901234567890';
  expect(new BN(large).toString()).toBe(large);
  expect(new BN(-5).toString()).toBe('-5');
  expect(new BN('1a', 16).toNumber()).toBe(26);
  expect(new BN('0xDE0B6B3A7640000', 16).toString()).toBe('1000000000000000000');
});

test.each<[string | number, (10 | 16)?]>([
  [''],
  ['1a'],
  ['1.5'],
  ['1e3'],
  [' 1'],
  ['0x10'],
  ['-'],
  ['0x', 16],
  ['xyz', 16],
  [1.5],
  [Number.NaN],
  [2 ** 53],
])('refuses %j', (source, base) => {
  expect(() => new BN(source, base)).toThrow();
});

test('operations return new values and do not change their operands', () => {
  const a = new BN('9007199254740993');
  const b = new BN(2);
  expect([a.add(b), a.sub(b), a.mul(b), a.div(b), b.sub(a).div(b)].map(String)).toEqual([
    '9007199254740995',
    '9007199254740991',
    '18014398509481986',
    '4503599627370496',
    '-4503599627370495',
  ]);
  expect([a, b].map(String)).toEqual(['9007199254740993', '2']);
  expect(BN.max(a, b)).toBe(a);
  expect(BN.min(a, b)).toBe(b);
  expect([a.gt(b), a.lt(b), a.eq(a.clone()), a < new BN(10)]).toEqual([true, false, true, false]);
  expect([a.gte(a), b.gte(a), a.lte(a), a.lte(b)]).toEqual([true, false, true, false]);
  expect([b.sub(a).isNeg(), a.sub(a).isNeg()]).toEqual([true, false]);
});

test('converts to a plain number only if that is exact', () => {
  expect(new BN(31_536_000).toNumber()).toBe(31_536_000);
  expect(() => new BN('720000000000000000').toNumber()).toThrow();
});
