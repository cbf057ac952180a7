import { base64urlnopad } from '@scure/base';

/** A key of this device signs its own data, and what the browser says of the request. */
export interface PasskeySignature {
  authenticatorData: Uint8Array;
  /** JSON; holds the challenge and the page's origin. */
  clientData: Uint8Array;
  /** On the curve P-256, in DER. */
  signature: Uint8Array;
}

/**
 * Has the owner confirm a challenge with a key that the device made for this site. Browsers only.
 *
 * @throws when the owner declines, or when there is no such key
 */
export async function signWithPasskey(
  challenge: Uint8Array<ArrayBuffer>,
  { site, credentialId }: { site: string; credentialId?: string },
): Promise<PasskeySignature> {
  const known = credentialId && new Uint8Array(base64urlnopad.decode(credentialId));
  const credential = await navigator.credentials.get({
    publicKey: {
      challenge,
      rpId: site,
      ...(known && { allowCredentials: [{ type: 'public-key', id: known }] }),
    },
  });
  const { response } = credential as PublicKeyCredential;
  const answer = response as AuthenticatorAssertionResponse;
  return {
    authenticatorData: new Uint8Array(answer.authenticatorData),
    clientData: new Uint8Array(answer.clientDataJSON),
    signature: new Uint8Array(answer.signature),
  };
}
