/*
 * Computes a phrase's 64-byte seed in JavaScript, with the native variant's normalization, salt
 * and rounds.
 */
import { pbkdf2 } from '@noble/hashes/pbkdf2.js';
import { sha512 } from '@noble/hashes/sha2.js';

export function phraseSeed(phrase: string, passphrase = ''): Uint8Array {
  const salt = `mnemonic${passphrase}`.normalize('NFKD');
  return pbkdf2(sha512, phrase.normalize('NFKD'), salt, { c: 2048, dkLen: 64 });
}
