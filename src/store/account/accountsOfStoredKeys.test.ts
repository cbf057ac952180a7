import { expect, test } from 'vitest';
import { EBlockchains } from '@/types/chains';
import { buildAuthsFromAccounts, getAuthsByKeys } from './accountsOfStoredKeys';

const K = 'PUB_K1_7gD4a7D2oBfGgrZZBNZxWEqX1p2iPYx1HB2BFnb4YNY9hVYvSB';
const L = 'PUB_K1_71Dko5HNyW7RNQN5f9QoeHEKhB9F8HvVWc3vbxtxn7qe1vUw7L';
const legacy = 'EOS6MRyAjQq8ud7hVNYcfnVPJqcVpscN5So8BhtHuGYqET5GDW5CV';
const current = 'PUB_K1_6MRyAjQq8ud7hVNYcfnVPJqcVpscN5So8BhtHuGYqET5BoDq63';

type Row = [account: string, permission: string, key?: string];
const cases: [string, Row[], Row[]][] = [
  [
    'an account once, as "active"',
    [
      ['a', 'owner', K],
      ['a', 'active', K],
    ],
    [['a', 'active', K]],
  ],
  [
    'no other account of that key',
    [
      ['b', 'active', K],
      ['c', 'owner', K],
    ],
    [['b', 'active', K]],
  ],
  [
    'accounts of other keys, "active" ones first',
    [
      ['c', 'owner', L],
      ['b', 'active', K],
    ],
    [
      ['b', 'active', K],
      ['c', 'owner', L],
    ],
  ],
  ['keys in their current format', [['a', 'active', legacy]], [['a', 'active', current]]],
  [
    'nothing for rows that lack something',
    [
      ['a', 'active'],
      ['', 'active', K],
    ],
    [],
  ],
];

test.each(cases)('lists %s', async (_, rows, expected) => {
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

test('a node adds no account of a key that it was not asked for', async () => {
  const row = { account_name: 'a', permission_name: 'active', weight: 1, threshold: 1 };
  const rows = [K, L].map((authorizing_key) => ({ ...row, authorizing_key }));
  const repositories = {
    family: EBlockchains.NORVIX,
    account: { getAccountsByAuthorizers: async () => rows },
  };
  const read = getAuthsByKeys([L]) as (...given: unknown[]) => Promise<unknown>;
  expect(await read(undefined, undefined, { repositories })).toMatchObject([{ keys: [L] }]);
});
