import { base64urlnopad } from '@scure/base';
import type { AuthenticationMethod } from '@/types/accounts';
import { randomBytes } from './random';

/** The device signs `authenticatorData` followed by the SHA-256 hash of `clientData`. */
export interface PasskeySignature {
  authenticatorData: Uint8Array;
  /** The browser's description of the request as JSON, with the challenge and the page's origin. */
  clientData: Uint8Array;
  /** A signature on the curve P-256, in DER. */
  signature: Uint8Array;
}

interface PasskeyRequest {
  site: string;
  credentialId?: string;
  /** With true the owner must prove who they are by a fingerprint, face or PIN; a touch is not enough. */
  verifiesUser: boolean;
}

/**
 * Has the owner sign a challenge with a key that the device made for this site. Browsers only.
 *
 * @throws when the owner declines, or when there is no such key
 */
export async function signWithPasskey(
  challenge: Uint8Array<ArrayBuffer>,
  { site, credentialId, verifiesUser }: PasskeyRequest,
): Promise<PasskeySignature> {
  const known = credentialId && new Uint8Array(base64urlnopad.decode(credentialId));
  const credential = await navigator.credentials.get({
    publicKey: {
      challenge,
      rpId: site,
      userVerification: verifiesUser ? 'required' : 'preferred',
      ...(known && { allowCredentials: [{ type: 'public-key', id: known }] }),
    },
  });
  const { response } = credential as PublicKeyCredential;
  const assertion = response as AuthenticatorAssertionResponse;
  return {
    authenticatorData: new Uint8Array(assertion.authenticatorData),
    clientData: new Uint8Array(assertion.clientDataJSON),
    signature: new Uint8Array(assertion.signature),
  };
}

export interface NewPasskey {
  site: string;
  /** The id that finds the key again, in base64url. */
  credentialId: string;
  /** An uncompressed point on the curve P-256. */
  publicKey: Uint8Array;
}

/** The number of ECDSA on P-256 with SHA-256 in the registry of COSE algorithms. */
const ES256 = -7;
const POINT_BYTES = 65;

/**
 * Has the device make a key for this site that signs only for its verified owner. Browsers only.
 *
 * @throws when the owner declines, or when the device cannot make one
 */
export async function createPasskey(
  user: { name: string; displayName: string },
  authenticatorAttachment: AuthenticationMethod,
): Promise<NewPasskey> {
  const site = location.hostname;
  const { id, response } = (await navigator.credentials.create({
    publicKey: {
      challenge: randomBytes(32),
      rp: { id: site, name: 'Tolvane' },
      // A second passkey with the same user id would replace the first, which may guard an account.
      user: { ...user, id: randomBytes(16) },
      pubKeyCredParams: [{ type: 'public-key', alg: ES256 }],
      authenticatorSelection: { authenticatorAttachment, userVerification: 'required' },
    },
  })) as PublicKeyCredential;
  const keyInfo = (response as AuthenticatorAttestationResponse).getPublicKey();
  if (!keyInfo) throw new Error('The device did not give its public key');
  // The point ends the DER structure around it.
  return { site, credentialId: id, publicKey: new Uint8Array(keyInfo).slice(-POINT_BYTES) };
}
