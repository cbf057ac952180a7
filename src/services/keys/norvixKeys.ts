import { encodeKey, withoutChecksum } from '@libs/chain-api/keyStrings';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { base58, createBase58check } from '@scure/base';
import { r1Point } from './r1Point';

// The key texts of the EOSIO family. They are written here, and not taken from its client library,
// because every network needs them at the start. No error text repeats a key.

export interface NorvixKeyPair {
  /** "PUB_K1_…" or "PUB_R1_…" */
  publicKey: string;
  /** "PVT_K1_…" or "PVT_R1_…" */
  privateKey: string;
}

interface PrivateKey {
  /** K1 keys are on the curve that the Tavro and EVM networks share, R1 keys are not. */
  type: 'K1' | 'R1';
  secret: Uint8Array;
}

const KEY_LENGTH = 32;
const LEGACY_VERSION = 0x80;
const legacyText = createBase58check(sha256);

/** Reads the "PVT_" form and the legacy one. */
export function parseNorvixPrivateKey(text: string): PrivateKey {
  const key = text.startsWith('PVT_') ? parseCurrentForm(text) : parseLegacyForm(text);
  const isUsable =
    key.type === 'K1'
      ? secp256k1.utils.isValidSecretKey(key.secret)
      : key.secret.length === KEY_LENGTH && key.secret.some((byte) => byte !== 0);
  if (!isUsable) throw new Error('Not a private key of its curve');
  return key;
}

function parseCurrentForm(text: string): PrivateKey {
  const [, type, encoded, ...rest] = text.split('_');
  if ((type !== 'K1' && type !== 'R1') || !encoded || rest.length > 0) {
    throw new Error('Unknown form of private key');
  }
  const bytes = decode(() => base58.decode(encoded));
  const secret = withoutChecksum(bytes, type);
  if (!secret) throw new Error('Wrong checksum in private key');
  return { type, secret };
}

function parseLegacyForm(text: string): PrivateKey {
  const bytes = decode(() => legacyText.decode(text));
  if (bytes[0] !== LEGACY_VERSION) throw new Error('Unknown form of private key');
  return { type: 'K1', secret: bytes.slice(1) };
}

function decode(read: () => Uint8Array): Uint8Array {
  try {
    return read();
  } catch {
    // The decoder's own text can hold parts of the key.
    throw new Error('Wrong character or checksum in private key');
  }
}

/** Without its public key, the first of which costs tens of milliseconds. */
export const norvixPrivateKey = (secret: Uint8Array): string => encodeKey('PVT', 'K1', secret);

export function norvixKeyPair(secret: Uint8Array, type: PrivateKey['type'] = 'K1'): NorvixKeyPair {
  const point = type === 'K1' ? secp256k1.getPublicKey(secret) : r1Point(secret);
  return { publicKey: encodeKey('PUB', type, point), privateKey: encodeKey('PVT', type, secret) };
}
