import { PrivateKey } from '@wharfkit/antelope';
import { expect, test } from 'vitest';
import { fromLegacyPublicKey } from './keyStrings';

const key = PrivateKey.generate('K1').toPublic();

test.each(['EOS', 'FIO'])(
  'a public key that begins with %s is converted to the same string as by wharfkit',
  (prefix) => {
    expect(fromLegacyPublicKey(key.toLegacyString(prefix))).toBe(String(key));
  },
);

test('a damaged public key is refused', () => {
  const legacy = key.toLegacyString();
  const changed = `${legacy.slice(0, 20)}${legacy[20] === 'a' ? 'b' : 'a'}${legacy.slice(21)}`;
  for (const damaged of [changed, legacy.slice(0, -1), 'EOS']) {
    expect(() => fromLegacyPublicKey(damaged)).toThrow();
  }
});
