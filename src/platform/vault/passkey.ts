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
  /** If true, the device asks the owner for a fingerprint, face or PIN; otherwise a touch may be enough. */
  verifiesUser: boolean;
}

/**
 * Asks the owner to sign a challenge with a passkey of this site. Only browsers can do this.
 *
 * @throws when the owner declines, or when there is no such passkey
 */
export async function signWithPasskey(
  challenge: Uint8Array<ArrayBuffer>,
  { site, credentialId, verifiesUser }: PasskeyRequest,
): Promise<PasskeySignature> {
  const id = credentialId && new Uint8Array(base64urlnopad.decode(credentialId));
  const credential = await navigator.credentials.get({
    publicKey: {
      challenge,
      rpId: site,
      userVerification: verifiesUser ? 'required' : 'preferred',
      ...(id && { allowCredentials: [{ type: 'public-key', id }] }),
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
  /** The id by which `signWithPasskey` finds the passkey, in base64url. */
  credentialId: string;
  /** An uncompressed point on the curve P-256. */
  publicKey: Uint8Array;
}

/** The COSE algorithm number of ECDSA on P-256 with SHA-256. */
const ES256 = -7;
const POINT_BYTES = 65;

/**
 * Creates a passkey for this site, with which the device signs only after it has verified its owner.
 * Only browsers can do this.
 *
 * @throws when the owner declines, or when the device cannot create a passkey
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
      // A second passkey with the same user id would replace the first, which an account may need.
      user: { ...user, id: randomBytes(16) },
      pubKeyCredParams: [{ type: 'public-key', alg: ES256 }],
      authenticatorSelection: { authenticatorAttachment, userVerification: 'required' },
    },
  })) as PublicKeyCredential;
  const keyInfo = (response as AuthenticatorAttestationResponse).getPublicKey();
  if (!keyInfo) throw new Error('The device did not give its public key');
  // The public key is the end of the DER structure that the browser returns.
  return { site, credentialId: id, publicKey: new Uint8Array(keyInfo).slice(-POINT_BYTES) };
}
