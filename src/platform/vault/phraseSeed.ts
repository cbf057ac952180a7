import { pbkdf2Sync } from 'react-native-quick-crypto';

/**
 * The 64-byte seed of a recovery phrase (BIP-39). Native, because it takes about a second in plain
 * JavaScript on a phone. The phrase is not checked. The native module is untried on a device.
 */
export function phraseSeed(phrase: string, passphrase = ''): Uint8Array {
  const salt = `mnemonic${passphrase}`.normalize('NFKD');
  return new Uint8Array(pbkdf2Sync(phrase.normalize('NFKD'), salt, 2048, 64, 'sha512'));
}
