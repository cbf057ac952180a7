import { expect, test } from 'vitest';
import { safeJsonParse, safeJsonStringify } from './safeJson';

test('large numbers stay exact, and digits inside a string are not changed', () => {
  const text = 'Pay 12345678901234567890, "now"\\ or [99999999999999999999]';
  const value = { id: 1798323404753123456n, list: [1, -2.5e-7, 2n ** 256n - 1n], text };
  const json = safeJsonStringify(value);
  expect(safeJsonParse(json.replace(/"(\d+)n"/g, '$1'))).toEqual(value);
  expect(safeJsonParse(json)).toEqual(value);
  expect(safeJsonParse('no JSON')).toBe('no JSON');
});

test.each([
  ['digits', `"0x${'7'.repeat(1e6)}"`],
  ['a number', `[${'7'.repeat(1e6)}]`],
  ['a string that is marked as a number', `"${'7'.repeat(1e6)}n"`],
  ['escaped quotes', `"${'\\"'.repeat(5e5)}`],
  ['quotes', '"'.repeat(1e6)],
  ['short numbers', `[${'1,'.repeat(5e5)}1]`],
])('a megabyte of %s is parsed in linear time', (_, json) => {
  // A quadratic search would take minutes, a linear one takes milliseconds.
  const start = performance.now();
  safeJsonParse(json);
  expect(performance.now() - start).toBeLessThan(4000);
});
