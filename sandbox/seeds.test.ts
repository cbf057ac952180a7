/*
 * Derives the keys of each seed from its phrase again and compares them with the written ones.
 */
import { HDKey } from '@scure/bip32';
import { mnemonicToSeedSync, validateMnemonic } from '@scure/bip39';
import { wordlist } from '@scure/bip39/wordlists/english.js';
import { Bytes, KeyType, PrivateKey } from '@wharfkit/antelope';
import { expect, test } from 'vitest';
import { seeds } from './seeds';

test('each phrase belongs to the keys beside it', () => {
  for (const { phrase, privateKey, publicKey } of Object.values(seeds)) {
    expect(validateMnemonic(phrase, wordlist)).toBe(true);
    const root = HDKey.fromMasterSeed(mnemonicToSeedSync(phrase));
    // The keys depend on this exact path; another path would give valid keys that do not match
    // those in the seeds.
    const { privateKey: keyBytes } = root.derive("m/44'/194'/0'/0/0");
    const key = new PrivateKey(KeyType.K1, new Bytes(keyBytes ?? undefined));
    expect([String(key), String(key.toPublic())]).toEqual([privateKey, publicKey]);
  }
});
