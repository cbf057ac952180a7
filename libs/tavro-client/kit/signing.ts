import { secp256k1 } from '@noble/curves/secp256k1.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { bintools } from '../binTools';
import { addressOfPublicKey } from './addresses';
import { encode } from './codec';
import { CODEC_VERSION, signedFormat, type Transaction, unsignedFormat } from './formats';

export const digestOf = (tx: Transaction): Uint8Array =>
  sha256(encode(unsignedFormat, { version: CODEC_VERSION, tx }));

export const txIDOf = (signed: Uint8Array): string => bintools.cb58Encode(sha256(signed));

/**
 * Signs a transaction. `signers` contains the address that signs for each input or debit, in the same
 * order.
 */
export function signTransaction(
  tx: Transaction,
  signers: readonly string[],
  privateKeyOf: (address: string) => Uint8Array,
): Uint8Array {
  const digest = digestOf(tx);
  // All inputs sign the same digest, so each key signs only once.
  const signatures = new Map<string, string>();
  const credentials = signers.map((address) => {
    const signature = signatures.get(address) ?? sign(digest, privateKeyOf(address));
    signatures.set(address, signature);
    return [signature];
  });
  return encode(signedFormat, { version: CODEC_VERSION, tx, credentials });
}

function sign(digest: Uint8Array, privateKey: Uint8Array): string {
  const hex = bytesToHex(
    secp256k1.sign(digest, privateKey, { prehash: false, format: 'recovered' }),
  );
  // The library writes the recovery byte first, but the chains expect it last.
  return hex.slice(2) + hex.slice(0, 2);
}

/** @throws if the signature is malformed or has a high s, which would give the transaction another id */
export function recoverSigner(digest: Uint8Array, signature: string) {
  const recoveryFirst = hexToBytes(signature.slice(-2) + signature.slice(0, -2));
  const parsed = secp256k1.Signature.fromBytes(recoveryFirst, 'recovered');
  if (parsed.hasHighS()) throw new Error('Invalid signature');
  const point = parsed.recoverPublicKey(digest);
  return { address: addressOfPublicKey(point.toBytes(true)), publicKey: point.toBytes(false) };
}
