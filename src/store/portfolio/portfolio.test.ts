import { expect, test } from 'vitest';
import { toAccountId } from './accountId';
import { extractFilterData } from './filterOptions';
import type { UnifiedAccount } from './state';

const A = `0x${'Aa'.repeat(20)}`;
const B = `0x${'b'.repeat(40)}`;
const on = (address: string, tag?: string) => [{ address, tag }];

test('an account id does not depend on how the address is written, and contains the tag', () => {
  const id = toAccountId(A);
  expect(id).toMatch(/^[0-9a-f]{12}$/);
  expect(toAccountId(` ${A.toLowerCase()}\n`, '')).toBe(id);
  expect(toAccountId(A, 'alice')).toBe(`${id}::alice`);
  expect(toAccountId(B)).not.toBe(id);
  expect(() => toAccountId(' ')).toThrow('address is empty');
});

const cases: [string, Record<string, UnifiedAccount['subAccounts']>, [string, string[]][]][] = [
  [
    'each account by its hexadecimal address on the first chain of `HEX_PRIORITY` that has one',
    {
      one: { optimism: on(B), 'tavro-c-60': on(A), ethereum: on('ens.eth') },
      two: { ethereum: [...on('ens.eth'), ...on(B)] },
      three: { 'tavro-p-nvx': on('P-tavro1abc') },
    },
    [
      [toAccountId(A), ['optimism', 'tavro-c-60', 'ethereum']],
      [toAccountId(B), ['ethereum']],
    ],
  ],
  [
    'an account for each tag, and one without a tag only if there are no tags',
    {
      one: { ethereum: on(A), norvix: [...on('x', 'alice'), ...on('y'), ...on('z', 'bob')] },
      two: { ethereum: on(B), norvix: on('x') },
    },
    [
      [toAccountId(A, 'alice'), ['ethereum', 'norvix']],
      [toAccountId(A, 'bob'), ['ethereum', 'norvix']],
      [toAccountId(B), ['ethereum', 'norvix']],
    ],
  ],
  [
    'accounts with the same address as one',
    { one: { ethereum: on(A) }, two: { optimism: on('0x'), ethereum: on(A) } },
    [[toAccountId(A), ['ethereum', 'optimism']]],
  ],
];

test.each(cases)('the filter lists %s', (_name, snapshot, expected) => {
  const accounts = Object.entries(snapshot).map(([id, subAccounts]) => ({ id, subAccounts }));
  const options = extractFilterData(accounts);
  expect(options.accounts.map(({ id, chains }) => [id, chains])).toEqual(expected);
  expect(options.chains).toEqual([
    ...new Set(accounts.flatMap(({ subAccounts }) => Object.keys(subAccounts))),
  ]);
});
