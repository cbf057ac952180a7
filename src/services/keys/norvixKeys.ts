import { encodeKey, withoutChecksum } from '@libs/chain-api/keyStrings';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { base58, createBase58check } from '@scure/base';
import { r1Point } from './r1Point';

// Encodes and decodes keys of the EOSIO family. The family's client library could do it too, but it
// is large, and all networks need these functions at the start. No error message may contain a key.

export interface NorvixKeyPair {
  /** "PUB_K1_…" or "PUB_R1_…" */
  publicKey: string;
  /** "PVT_K1_…" or "PVT_R1_…" */
  privateKey: string;
}

interface PrivateKey {
  /** Tavro and EVM networks use the curve of K1 keys too, but not that of R1 keys. */
  type: 'K1' | 'R1';
  secret: Uint8Array;
}

const KEY_LENGTH = 32;
const LEGACY_VERSION = 0x80;
const legacyFormat = createBase58check(sha256);

/** Decodes a private key that begins with "PVT_", or one in the legacy format. */
export function parseNorvixPrivateKey(text: string): PrivateKey {
  const key = text.startsWith('PVT_') ? parseCurrentFormat(text) : parseLegacyFormat(text);
  const isUsable =
    key.type === 'K1'
      ? secp256k1.utils.isValidSecretKey(key.secret)
      : key.secret.length === KEY_LENGTH && key.secret.some((byte) => byte !== 0);
  if (!isUsable) throw new Error('The private key is not valid on its curve');
  return key;
}

function parseCurrentFormat(text: string): PrivateKey {
  const [, type, encoded, ...rest] = text.split('_');
  if ((type !== 'K1' && type !== 'R1') || !encoded || rest.length > 0) {
    throw new Error('Unknown format of private key');
  }
  const bytes = decode(() => base58.decode(encoded));
  const secret = withoutChecksum(bytes, type);
  if (!secret) throw new Error('Wrong checksum in private key');
  return { type, secret };
}

function parseLegacyFormat(text: string): PrivateKey {
  const bytes = decode(() => legacyFormat.decode(text));
  if (bytes[0] !== LEGACY_VERSION) throw new Error('Unknown format of private key');
  return { type: 'K1', secret: bytes.slice(1) };
}

function decode(read: () => Uint8Array): Uint8Array {
  try {
    return read();
  } catch {
    // The decoder's own message can contain parts of the key.
    throw new Error('Wrong character or checksum in private key');
  }
}

/** Encodes a private key without computing its public key, which can take tens of milliseconds. */
export const norvixPrivateKey = (secret: Uint8Array): string => encodeKey('PVT', 'K1', secret);

export function norvixKeyPair(secret: Uint8Array, type: PrivateKey['type'] = 'K1'): NorvixKeyPair {
  const point = type === 'K1' ? secp256k1.getPublicKey(secret) : r1Point(secret);
  return { publicKey: encodeKey('PUB', type, point), privateKey: encodeKey('PVT', type, secret) };
}
