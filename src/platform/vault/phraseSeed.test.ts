import { bytesToHex } from '@noble/hashes/utils.js';
import { describe, expect, test, vi } from 'vitest';
import { phraseSeed as inBrowser } from './phraseSeed';
// The extension selects the phone's file. Without it, tests get the browser's.
import { phraseSeed as onPhone } from './phraseSeed.ts';

// Only a phone has the native module; Node's crypto has the same function.
vi.mock('react-native-quick-crypto', () => import('node:crypto'));

// These are test vectors of BIP-39.
const vectors: [phrase: string, passphrase: string | undefined, seed: string][] = [
  [
    `${'abandon '.repeat(11)}about`,
    'TREZOR',
    'c55257c360c07c72029aebc1b53c05ed0362ada38ead3e3e9efa3708e53495531f09a6987599d18264c1e1c92f2cf141630c7a3c4ab7c81b2f001698e7463b04',
  ],
  [
    `${'abandon '.repeat(11)}about`,
    undefined,
    '5eb00bbddcf069084889a8ab9155568165f5c453ccb85e70811aaed6f6da5fc19a5ac40b389cd370d086206dec8aa6c43daea6690f20ad3d8d48b2d2ce9e38e4',
  ],
];

describe.each([
  ['in the browser', inBrowser],
  ['on a phone', onPhone],
])('the seed of a phrase %s', (_name, phraseSeed) => {
  test.each(vectors)('is right for %s with passphrase %s', (phrase, passphrase, seed) => {
    expect(bytesToHex(phraseSeed(phrase, passphrase))).toBe(seed);
  });

  test('does not depend on how accents are composed', () => {
    expect(phraseSeed('caf\u00e9', 'n\u00e3o')).toEqual(phraseSeed('cafe\u0301', 'na\u0303o'));
  });
});
