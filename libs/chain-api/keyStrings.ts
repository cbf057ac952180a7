import { ripemd160 } from '@noble/hashes/legacy.js';
import { concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { base58 } from '@scure/base';

// Written here, and not taken from antelope, because the start needs them and must not wait for it.

const CHECKSUM_LENGTH = 4;
/** Of a legacy public key, without its network's prefix. */
const LEGACY_LENGTH = 50;

const checksum = (key: Uint8Array, type: string) =>
  ripemd160(concatBytes(key, utf8ToBytes(type))).slice(0, CHECKSUM_LENGTH);

/** "PUB_K1_…" and its like. */
export const encodeKey = (prefix: 'PUB' | 'PVT', type: string, key: Uint8Array): string =>
  `${prefix}_${type}_${base58.encode(concatBytes(key, checksum(key, type)))}`;

/** The key before the checksum at the end of the bytes, if that is the right one. */
export function withoutChecksum(bytes: Uint8Array, type: string): Uint8Array | undefined {
  const key = bytes.slice(0, -CHECKSUM_LENGTH);
  const sum = bytes.slice(-CHECKSUM_LENGTH);
  return checksum(key, type).every((byte, i) => byte === sum[i]) ? key : undefined;
}

/** "EOS…" as "PUB_K1_…". The checksum of the legacy form covers no type. */
export function fromLegacyPublicKey(legacy: string): string {
  const key = withoutChecksum(base58.decode(legacy.slice(-LEGACY_LENGTH)), '');
  if (!key) throw new Error('Wrong checksum in public key');
  return encodeKey('PUB', 'K1', key);
}
