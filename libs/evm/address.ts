import { secp256k1 } from '@noble/curves/secp256k1.js';
import { keccak_256 } from '@noble/hashes/sha3.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';

/** Returns the address with its EIP-55 checksum: the case of each letter is a bit of the address's hash. */
export function toChecksumAddress(address: string): string {
  const digits = address.slice(2).toLowerCase();
  const hash = bytesToHex(keccak_256(utf8ToBytes(digits)));
  const cased = [...digits].map((digit, i) =>
    hash.charAt(i) >= '8' ? digit.toUpperCase() : digit,
  );
  return `0x${cased.join('')}`;
}

/**
 * Returns whether a string is an address. An address in mixed case must have the right checksum. One in
 * only lower or only upper case has no checksum.
 */
export const isEvmAddress = (text: string): boolean =>
  /^0x([0-9a-f]{40}|[0-9A-F]{40})$/.test(text) ||
  (/^0x[0-9a-fA-F]{40}$/.test(text) && text === toChecksumAddress(text));

export function evmAddressOfPublicKey(publicKey: Uint8Array): string {
  const point = secp256k1.Point.fromBytes(publicKey).toBytes(false).subarray(1);
  return toChecksumAddress(`0x${bytesToHex(keccak_256(point).subarray(-20))}`);
}

export const evmAddressOfPrivateKey = (privateKey: Uint8Array): string =>
  evmAddressOfPublicKey(secp256k1.getPublicKey(privateKey, false));
