/*
 * Checks that a creator called without an argument omits the payload, and that `match` compares
 * types alone.
 */
import { expect, test } from 'vitest';
import { createAction } from './createAction';

test('an action has a payload only if it was created with one', () => {
  const set = createAction<string | undefined>('SLICE/SET');
  expect(set('a')).toStrictEqual({ type: 'SLICE/SET', payload: 'a' });
  // Looks for the key, since a payload of `undefined` would read the same as a missing one.
  expect('payload' in set()).toBe(false);
  expect(set.type).toBe('SLICE/SET');
  expect(set.match({ type: 'SLICE/SET' })).toBe(true);
  expect(set.match({ type: 'SLICE/RESET' })).toBe(false);
});
