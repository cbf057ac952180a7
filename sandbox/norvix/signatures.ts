import { createHash } from 'node:crypto';
import { Bytes, Checksum256, KeyType, PublicKey, Signature } from '@wharfkit/antelope';
import { ChainError } from './errors';

export const sha256 = (...parts: (Uint8Array | string)[]): Uint8Array => {
  const hash = createHash('sha256');
  for (const part of parts) hash.update(part);
  return new Uint8Array(hash.digest());
};

/** Returns the digest that a transaction's signatures sign. */
export function signingDigest(
  chainId: string,
  transaction: Uint8Array,
  contextFreeData: Uint8Array,
): Uint8Array {
  // Context-free data begin with the number of their entries.
  const hasContextFreeData = Boolean(contextFreeData[0]);
  const contextFreeHash = hasContextFreeData ? sha256(contextFreeData) : new Uint8Array(32);
  return sha256(Buffer.from(chainId, 'hex'), transaction, contextFreeHash);
}

/** Returns the public key that has signed the digest, as "PUB_K1_…", "PUB_R1_…" or "PUB_WA_…". */
export function recoverKey(text: string, digest: Uint8Array): string {
  try {
    const signature = Signature.from(text);
    if (signature.type === KeyType.WA) return recoverWebAuthn(signature, digest);
    if (signature.type === KeyType.K1 && !isCanonical(signature.data.array)) {
      throw new Error('signature is not canonical');
    }
    return String(signature.recoverDigest(Checksum256.from(digest)));
  } catch (error) {
    throw new ChainError('assert_exception', (error as Error).message);
  }
}

/** Tells whether both numbers of a signature have the only encoding that the chain accepts. */
function isCanonical(data: Uint8Array): boolean {
  const [r0 = 0, r1 = 0] = data.subarray(1);
  const [s0 = 0, s1 = 0] = data.subarray(33);
  const isMinimal = (first: number, second: number) =>
    first < 0x80 && (first > 0 || second >= 0x80);
  return isMinimal(r0, r1) && isMinimal(s0, s1);
}

/**
 * Returns the public key of an authenticator (a passkey). An authenticator does not sign the digest
 * itself. It signs its own data and the browser's description of the request, which contains the digest
 * as challenge.
 */
function recoverWebAuthn(signature: Signature, digest: Uint8Array): string {
  const data = signature.data.array;
  // The signature itself has 65 bytes. Two parts follow, each after its length.
  let position = 65;
  const readPart = () => {
    let length = 0;
    for (let shift = 0, byte = 0x80; byte & 0x80; shift += 7) {
      byte = data[position++] ?? 0;
      length |= (byte & 0x7f) << shift;
    }
    position += length;
    return data.subarray(position - length, position);
  };
  const authenticatorData = readPart();
  const clientData = readPart();
  const { type, challenge, origin } = JSON.parse(new TextDecoder().decode(clientData));
  const { protocol, hostname } = new URL(origin);

  const assert = (condition: boolean, message: string) => {
    if (!condition) throw new Error(message);
  };
  assert(type === 'webauthn.get', 'webauthn signature type not an assertion');
  assert(
    challenge === Buffer.from(digest).toString('base64url'),
    'Wrong webauthn challenge, digest mismatch',
  );
  assert(
    protocol === 'https:' || hostname === 'localhost',
    'webauthn origin must begin with https://',
  );
  assert(
    Buffer.from(authenticatorData.subarray(0, 32)).equals(sha256(hostname)),
    'webauthn rpid hash doesnt match origin',
  );

  const signed = Checksum256.from(sha256(authenticatorData, sha256(clientData)));
  const r1Signature = new Signature(KeyType.R1, new Bytes(data.slice(0, 65)));
  const point = r1Signature.recoverDigest(signed).data.array;
  const flags = authenticatorData[32] ?? 0;
  // 2 means that the user was verified, and 1 that somebody was present.
  const presence = flags & 4 ? 2 : flags & 1;
  const relyingParty = new TextEncoder().encode(hostname);
  const key = Uint8Array.from([...point, presence, relyingParty.length, ...relyingParty]);
  return String(new PublicKey(KeyType.WA, new Bytes(key)));
}
