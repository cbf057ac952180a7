import { sha1 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { NAME_LETTERS } from './names';

/**
 * Returns the name of the account that a public key has on the FIO network. It is made from the key's bytes.
 */
export function fioKeyToActor(
  publicKey: string,
  stringToPublicKey: (text: string) => Uint8Array,
): string {
  const key = stringToPublicKey(publicKey);
  const letters: string[] = [];
  // The first byte contains only the sign of a coordinate. Bytes whose last five bits are 0 are skipped.
  for (const byte of key.subarray(1)) {
    const letter = byte & 31;
    if (letter !== 0 && letters.length < 12) letters.push(NAME_LETTERS[letter] as string);
  }
  return letters.join('');
}

/**
 * Returns the hash by which the FIO network indexes an address ("alice@wallet") or a domain ("wallet"), in
 * hexadecimal.
 */
export async function string_to_uint128_hash(text: string): Promise<string> {
  const hash = sha1(new TextEncoder().encode(text));
  // The network reads the first 16 bytes as a little-endian number.
  return bytesToHex(hash.slice(0, 16).reverse());
}
