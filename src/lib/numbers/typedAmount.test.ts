import { expect, test } from 'vitest';
import {
  formatAmountWithSeparator,
  getParsedAmount,
  removeLeadingZeros,
  truncateDecimalDigits,
} from './typedAmount';

test.each([
  ['1.23456', 4, '1.2345', '1.2345'],
  ['0.99999', 2, '0.99', '0.99'],
  ['3.999', 0, '3.', '3'],
  ['1.50000', 4, '1.5000', '1.5'],
  ['2.00009', 4, '2.0000', '2'],
  ['100.500', 4, '100.500', '100.5'],
  ['7.', 4, '7.', '7'],
  ['100', 4, '100', '100'],
])('%s with %i decimals is %s, trimmed %s', (amount, digits, cut, trimmed) => {
  expect(truncateDecimalDigits(amount, digits)).toBe(cut);
  expect(truncateDecimalDigits(amount, digits, true)).toBe(trimmed);
});

test.each([
  ['05', '5', '5'],
  ['000', '0', '0'],
  ['0005.20', '5.20', '5.20'],
  ['00.5', '0.5', '0.5'],
  ['.5', '.5', '0.5'],
  ['', '', '0'],
  ['05.', '5.', '5.'],
  ['1.2.3', '1.2', '1.2'],
  ['1234567.50', '1234567.50', '1,234,567.50'],
  ['9007199254740993.1', '9007199254740993.1', '9,007,199,254,740,993.1'],
])('%j is stored as %j and shown as %j', (typed, stored, shown) => {
  expect(removeLeadingZeros(typed)).toBe(stored);
  expect(formatAmountWithSeparator(typed)).toBe(shown);
});

test('an unfinished amount is converted to a number', () => {
  expect(['12.', '0.5', ''].map(getParsedAmount)).toEqual([12, 0.5, Number.NaN]);
});
