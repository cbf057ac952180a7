/*
 * Checks how rows from a node become the list of accounts, first in `buildAuthsFromAccounts` alone
 * and then through `getAuthsByKeys`, which also compares the rows with the requested keys.
 */
import { expect, test } from 'vitest';
import { EBlockchains } from '@/types/chains';
import { buildAuthsFromAccounts, getAuthsByKeys } from './accountsOfStoredKeys';

const key = 'PUB_K1_7gD4a7D2oBfGgrZZBNZxWEqX1p2iPYx1HB2BFnb4YNY9hVYvSB';
const otherKey = 'PUB_K1_71Dko5HNyW7RNQN5f9QoeHEKhB9F8HvVWc3vbxtxn7qe1vUw7L';
/**
 * Both texts encode the same public key, so their rows must merge into one record.
 */
const inLegacyFormat = 'EOS6MRyAjQq8ud7hVNYcfnVPJqcVpscN5So8BhtHuGYqET5GDW5CV';
const inCurrentFormat = 'PUB_K1_6MRyAjQq8ud7hVNYcfnVPJqcVpscN5So8BhtHuGYqET5BoDq63';

type Row = [account: string, permission: string, key?: string];
/**
 * Each case holds its name, the node's rows and the expected records. In the second one, 'c' is
 * first entered as "owner" and then replaced in its place by "active", so it stays before 'd'. The
 * "custom" row of 'a' is dropped because the key already has other accounts.
 */
const cases: [string, Row[], Row[]][] = [
  [
    'an account with the same active and owner key once, as "active"',
    [
      ['a', 'owner', key],
      ['a', 'active', key],
    ],
    [['a', 'active', key]],
  ],
  [
    'accounts in the order of their creation, so that those of strangers come last',
    [
      ['a', 'custom', key],
      ['b', 'active', key],
      ['c', 'owner', key],
      ['c', 'active', key],
      ['d', 'owner', key],
    ],
    [
      ['b', 'active', key],
      ['c', 'active', key],
      ['d', 'owner', key],
    ],
  ],
  [
    'the accounts of several keys',
    [
      ['c', 'owner', otherKey],
      ['b', 'active', key],
    ],
    [
      ['c', 'owner', otherKey],
      ['b', 'active', key],
    ],
  ],
  [
    'keys in their current format, each once',
    [
      ['a', 'active', inLegacyFormat],
      ['a', 'active', inCurrentFormat],
    ],
    [['a', 'active', inCurrentFormat]],
  ],
  [
    'nothing for incomplete rows',
    [
      ['a', 'active'],
      ['', 'active', key],
    ],
    [],
  ],
];

test.each(cases)('lists %s', async (_name, rows, expected) => {
  const common = { weight: 1, threshold: 1 };
  const auths = await buildAuthsFromAccounts(
    rows.map(([account_name, permission_name, authorizing_key]) => ({
      account_name,
      permission_name,
      authorizing_key,
      ...common,
    })),
  );
  expect(auths.map(({ actor, permission, keys }) => [actor, permission, keys?.[0]])).toEqual(
    expected,
  );
});

test('an account is dropped if the node returns it for a key that was not requested', async () => {
  const row = { account_name: 'a', permission_name: 'active', weight: 1, threshold: 1 };
  // The node answers with the same account for both keys, though only `otherKey` is asked for.
  // `findAccounts` finds no stored name for the other key and drops its record.
  const rows = [key, otherKey].map((authorizing_key) => ({ ...row, authorizing_key }));
  const repositories = {
    family: EBlockchains.NORVIX,
    account: { getAccountsByAuthorizers: async () => rows },
  };
  // The cast allows a call without a store, as this operation uses only `repositories`.
  const read = getAuthsByKeys([otherKey]) as (...args: unknown[]) => Promise<unknown>;
  expect(await read(undefined, undefined, { repositories })).toMatchObject([{ keys: [otherKey] }]);
});
