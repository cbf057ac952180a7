/*
 * Covers the stored order of credential keys and the permission chosen for signing. The order
 * tests work on the same `localStorage` entry, `waKeys:alice`, and the first one starts without a
 * saved order.
 */
import { expect, test } from 'vitest';
import type { WaKeyRecord } from '@/types/accounts';
import { getPermission } from './permissions';
import { sortAndSaveWaKeys } from './waKeyOrder';

/**
 * Without `kind` the key has no type flag, so no permission can be derived from it.
 */
const key = (fullKey: string, kind: Partial<WaKeyRecord> = {}): WaKeyRecord => ({
  fullKey,
  key: { key: ['', ''], user_presence: 0, rpid: '' },
  ...kind,
});
const namesOf = (keys: WaKeyRecord[]) => keys.map(({ fullKey }) => fullKey).join();
const saved = () => JSON.parse(localStorage.getItem('waKeys:alice') ?? 'null');

test('credential keys keep their saved order, new ones come first', async () => {
  const given = ['A', 'B', 'C'].map((name) => key(name));
  expect(namesOf(await sortAndSaveWaKeys(given, 'alice'))).toBe('A,B,C');

  // Against the saved order B, A the indexes are A 1, B 0 and C -1, so sorting them upwards gives
  // C, B, A.
  localStorage.setItem('waKeys:alice', JSON.stringify([key('B'), key('A')]));
  expect(namesOf(await sortAndSaveWaKeys(given, 'alice'))).toBe('C,B,A');
  expect(namesOf(saved())).toBe('C,B,A');
  expect(namesOf(given)).toBe('A,B,C');

  await sortAndSaveWaKeys([], 'alice');
  expect(saved()).toEqual([]);
});

test('an order that cannot be read is replaced', async () => {
  // Text that cannot be parsed counts as no saved order: both keys get -1, and the stable sort
  // leaves them as given.
  localStorage.setItem('waKeys:alice', '[{');
  expect(namesOf(await sortAndSaveWaKeys([key('B'), key('A')], 'alice'))).toBe('B,A');
  expect(namesOf(saved())).toBe('B,A');
});

test('an account signs with the given permission, or else with that of its credential key', () => {
  expect(getPermission('alice', 'owner', key('A'))).toBe('owner');
  expect(getPermission('alice', '', key('A', { isEcc: true }))).toBe('active');
  expect(getPermission('alice', undefined, key('A', { isEth: true }))).toBe('active');
  expect(() => getPermission('alice', undefined, key('A'))).toThrow('Key not supproted');
  expect(() => getPermission('alice')).toThrow('No tolvane account found for alice');
});
