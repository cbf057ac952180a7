import { expect, test } from 'vitest';
import { toAccountId } from './accountId';
import { extractFilterData } from './filterOptions';
import type { UnifiedAccount } from './state';

const A = `0x${'Aa'.repeat(20)}`;
const B = `0x${'b'.repeat(40)}`;
const on = (address: string, tag?: string) => [{ address, tag }];

test('an account id stands for an address however it is written, and for its tag', () => {
  const id = toAccountId(A);
  expect(id).toMatch(/^[0-9a-f]{12}$/);
  expect(toAccountId(` ${A.toLowerCase()}\n`, '')).toBe(id);
  expect(toAccountId(A, 'alice')).toBe(`${id}::alice`);
  expect(toAccountId(B)).not.toBe(id);
  expect(() => toAccountId(' ')).toThrow('address is empty');
});

const cases: [string, Record<string, UnifiedAccount['subAccounts']>, [string, string[]][]][] = [
  [
    'the first address in hexadecimal digits, by the order of the chains',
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
    'one for each tag, and one without only if there is no tag',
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
    'accounts of one address together',
    { one: { ethereum: on(A) }, two: { optimism: on('0x'), ethereum: on(A) } },
    [[toAccountId(A), ['ethereum', 'optimism']]],
  ],
];

test.each(cases)('the filter offers %s', (_, snapshot, expected) => {
  const accounts = Object.entries(snapshot).map(([id, subAccounts]) => ({ id, subAccounts }));
  const options = extractFilterData(accounts);
  expect(options.accounts.map(({ id, chains }) => [id, chains])).toEqual(expected);
  expect(options.chains).toEqual([
    ...new Set(accounts.flatMap(({ subAccounts }) => Object.keys(subAccounts))),
  ]);
});
