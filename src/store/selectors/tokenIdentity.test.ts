import { expect, test } from 'vitest';
import { findSameToken } from './tokenIdentity';

test('thousands of tokens that strangers have given the same symbol do not freeze the app', () => {
  const tokens = Array.from({ length: 40_000 }, (_, i) => ({ symbol: 'GIFT', contract: `0x${i}` }));
  const start = performance.now();
  expect(tokens.every((token) => findSameToken(tokens, token) === token)).toBe(true);
  // A search through all tokens for each of them takes more than 5 s.
  expect(performance.now() - start).toBeLessThan(1500);
});
