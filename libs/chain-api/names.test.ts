import { PublicKey } from '@wharfkit/antelope';
import { expect, it } from 'vitest';
import { fioKeyToActor } from './fio';
import { encodeName } from './names';

it.each([
  ['', '0'],
  ['eosio', '6138663577826885632'],
  ['eosio.token', '6138663591592764928'],
  ['zzzzzzzzzzzzj', '18446744073709551615'],
])('encodes "%s" as %s', (name, key) => {
  expect(encodeName(name)).toBe(key);
});

it.each(['alice!', 'Alice', 'alice66', 'al ice', 'zzzzzzzzzzzzz', 'abcdefghijklmn'])(
  'refuses "%s" instead of encoding a similar name',
  (text) => expect(() => encodeName(text)).toThrow(`"${text}" is not an account name`),
);

it('finds the account name of a FIO key', () => {
  const key = 'FIO5oBUYbtGTxMS66pPkjC2p8pbA3zCtc8XD4dq9fMut867GRdh82';
  expect(fioKeyToActor(key, (text) => PublicKey.from(text).data.array)).toBe('r41zuwovtn44');
});
