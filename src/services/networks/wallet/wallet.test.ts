/*
 * Checks that the wallet services of the three families agree on keys: one secret, given as a
 * private key or as a phrase, must lead to the same account everywhere. No network is needed, as
 * only conversions run.
 */
import { expect, test } from 'vitest';
import { EVMService } from './evmService';
import { NorvixService } from './norvixService';
import { TavroService } from './tavroService';

const norvix = new NorvixService('norvix');
const tavro = new TavroService('tavro');
const evm = new EVMService('sepolia');
/**
 * The order matches that of `formats`, which the first test relies on.
 */
const services = [norvix, tavro, evm];

// One key in the formats of the three families
const formats = [
  'PVT_K1_2bfGi9rYsXQSXXTvJbDAPhHLQUojjaNLomdm3cEJ1XTzMqUt3V',
  tavro.parseKeyToWalletType('0xd2653ff7cbb2d8ff129ac27ef5781ce68b2558c41a74af1f2ddca635cbeef07d'),
  'd2653ff7cbb2d8ff129ac27ef5781ce68b2558c41a74af1f2ddca635cbeef07d',
];
/**
 * `phraseOf(12, 'about')` gives "abandon" eleven times and then "about".
 */
const phraseOf = (count: number, last: string) => `${'abandon '.repeat(count - 1)}${last}`;
const norvixPhrase = phraseOf(12, 'about');
const tavroPhrase = phraseOf(24, 'art');

test('every family accepts the private keys of the two others', () => {
  expect(formats[1]).toMatch(/^PrivateKey-/);
  for (const key of formats) {
    expect(services.map((service) => service.parseKeyToWalletType(key))).toEqual(formats);
  }
});

test('all wallets that accept a phrase derive the same key from it', () => {
  const key = norvix.getPrivateKeyFromMnemonic(norvixPhrase);
  for (const service of services) {
    // The Tavro service derives along the Norvix path by default, which is why its key matches.
    expect(service.getPrivateKeyFromMnemonic(norvixPhrase)).toBe(service.parseKeyToWalletType(key));
  }
  expect(evm.parseKeyToWalletType(norvixPhrase)).toBe(evm.parseKeyToWalletType(key));

  const tavroKey = tavro.getPrivateKeyFromMnemonic(tavroPhrase);
  expect(evm.getPrivateKeyFromMnemonic(tavroPhrase)).toBe(evm.parseKeyToWalletType(tavroKey));
});

test('an invalid or mistyped phrase gives no key', () => {
  const elevenWords = phraseOf(11, 'about');
  const mistyped = phraseOf(12, 'abandon');
  // Not recognised as a phrase, so the text is returned as if it were a key.
  expect(evm.parseKeyToWalletType(elevenWords)).toBe(elevenWords);
  for (const service of services) {
    expect(() => service.getPrivateKeyFromMnemonic(elevenWords)).toThrow(
      /^Invalid mnemonic phrase$/,
    );
  }
  expect(() => norvix.getPrivateKeyFromMnemonic(mistyped)).toThrow(/^Invalid mnemonic phrase$/);
  // The word count is right, but neither phrase check in `keyOfPhrase` accepts the words, so its
  // own error appears.
  for (const service of [tavro, evm]) {
    expect(() => service.getPrivateKeyFromMnemonic(mistyped)).toThrow(
      `The mnemonic phrase is not supported on the ${service.chainName} network.`,
    );
  }
});
