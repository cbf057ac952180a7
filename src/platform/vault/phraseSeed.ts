import { pbkdf2Sync } from 'react-native-quick-crypto';

/**
 * Returns the 64-byte seed of a recovery phrase (BIP-39), without checking the phrase's words and
 * checksum. A native module computes it, since JavaScript would take about a second on a phone. The
 * module has not been tried on a device.
 */
export function phraseSeed(phrase: string, passphrase = ''): Uint8Array {
  const salt = `mnemonic${passphrase}`.normalize('NFKD');
  return new Uint8Array(pbkdf2Sync(phrase.normalize('NFKD'), salt, 2048, 64, 'sha512'));
}
