import { sha1 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { NAME_LETTERS } from './names';

/** The account that the FIO network gives a public key: 12 letters made from the key's own bytes. */
export function fioKeyToActor(
  publicKey: string,
  stringToPublicKey: (text: string) => Uint8Array,
): string {
  const key = stringToPublicKey(publicKey);
  const letters: string[] = [];
  // The first byte tells only the sign of a coordinate; bytes whose low five bits are 0 are skipped.
  for (const byte of key.subarray(1)) {
    const letter = byte & 31;
    if (letter !== 0 && letters.length < 12) letters.push(NAME_LETTERS[letter] as string);
  }
  return letters.join('');
}

/** The number, in hexadecimal digits, under which the FIO network files an address or a domain. */
export async function string_to_uint128_hash(text: string): Promise<string> {
  const hash = sha1(new TextEncoder().encode(text));
  return bytesToHex(hash.slice(0, 16).reverse());
}
