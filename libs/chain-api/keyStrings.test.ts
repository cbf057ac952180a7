import { PrivateKey } from '@wharfkit/antelope';
import { expect, test } from 'vitest';
import { fromLegacyPublicKey } from './keyStrings';

const key = PrivateKey.generate('K1').toPublic();

test.each(['EOS', 'FIO'])('a public key that begins with %s is parsed as by antelope', (prefix) => {
  expect(fromLegacyPublicKey(key.toLegacyString(prefix))).toBe(String(key));
});

test('a damaged public key does not become another one', () => {
  const legacy = key.toLegacyString();
  const changed = `${legacy.slice(0, 20)}${legacy[20] === 'a' ? 'b' : 'a'}${legacy.slice(21)}`;
  for (const damaged of [changed, legacy.slice(0, -1), 'EOS']) {
    expect(() => fromLegacyPublicKey(damaged)).toThrow();
  }
});
