import { ripemd160 } from '@noble/hashes/legacy.js';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { base58 } from '@scure/base';

// The app needs these functions at its start, and must not wait for the chain's large library (antelope.ts).

const CHECKSUM_LENGTH = 4;
/** The length of a legacy public key without its network's prefix. */
const LEGACY_LENGTH = 50;

const checksum = (key: Uint8Array, type: string) =>
  ripemd160(concatBytes(key, utf8ToBytes(type))).slice(0, CHECKSUM_LENGTH);

/** Encodes a key in the current format, such as "PUB_K1_…". */
export const encodeKey = (prefix: 'PUB' | 'PVT', type: string, key: Uint8Array): string =>
  `${prefix}_${type}_${base58.encode(concatBytes(key, checksum(key, type)))}`;

/** Removes the checksum at the end of a key. Returns undefined if the checksum is wrong. */
export function withoutChecksum(bytes: Uint8Array, type: string): Uint8Array | undefined {
  const key = bytes.slice(0, -CHECKSUM_LENGTH);
  const sum = bytes.slice(-CHECKSUM_LENGTH);
  return checksum(key, type).every((byte, i) => byte === sum[i]) ? key : undefined;
}

/** Converts "EOS…" to "PUB_K1_…". The checksum of the legacy format does not include the key's type. */
export function fromLegacyPublicKey(legacy: string): string {
  const key = withoutChecksum(base58.decode(legacy.slice(-LEGACY_LENGTH)), '');
  if (!key) throw new Error('Wrong checksum in public key');
  return encodeKey('PUB', 'K1', key);
}
