import { ABIDecoder, Name, PrivateKey, PublicKey, Serializer } from '@libs/chain-api/antelope';
import { SealedMessage, unsealMessage } from '@wharfkit/sealed-messages';
import type { ResolvedSigningRequest, SigningRequest } from '@wharfkit/signing-request';
import type { LinkSessionRecord } from '@/types/signingRequests';
import { decodeLink } from '../signingRequests/decodeLink';
import { claimedAccount } from '../signingRequests/findRequester';

// What sites and wallets of the EOSIO family say to each other. The info entry "link" of an identity
// request names the session and its key; that of a later request says when the site stops waiting.

/** The session that a signed identity request asks for, if it asks for one. */
export function sessionFromIdentityRequest({
  request,
  signer,
  chainId,
}: ResolvedSigningRequest): LinkSessionRecord | undefined {
  const entry = request.isIdentity() && request.getRawInfoKey('link');
  if (!entry) return undefined;
  try {
    const fields = new ABIDecoder(entry.array);
    const sessionName = String(Name.fromABI(fields));
    const requestAccount = claimedAccount(request);
    return {
      // The name of the session can be any, also that of another site's account.
      name: requestAccount ?? sessionName,
      publicKey: String(PublicKey.fromABI(fields)),
      network: String(chainId),
      actor: String(signer.actor),
      permission: String(signer.permission),
      requestAccount,
    };
  } catch {
    // The log-in itself is still good.
    return undefined;
  }
}

/** When the site of a session stops waiting for its request, in milliseconds. */
export const awaitedUntil = (request: SigningRequest): number =>
  request.getInfoKey('link', 'time_point_sec')?.toMilliseconds() ?? Number.POSITIVE_INFINITY;

export interface SealedRequest {
  senderKey: string;
  nonce: string;
  /**
   * The signing link inside, in the given scheme.
   *
   * @throws when it was sealed for another key, holds no request, or has expired
   */
  open(requestKey: string, scheme: string): string;
}

export function readSealedRequest(data: Uint8Array): SealedRequest {
  const { from, nonce, ciphertext } = Serializer.decode({ data, type: SealedMessage });
  return {
    senderKey: String(from),
    nonce: String(nonce),
    open(requestKey, scheme) {
      const message = unsealMessage(ciphertext, PrivateKey.from(requestKey), from, nonce);
      // Sites that serve the whole family write its common scheme; the chain id tells the network.
      const uri = message.replace(/^esr:/, `${scheme}:`);
      if (awaitedUntil(decodeLink(uri, { scheme })) < Date.now()) {
        throw new Error('The request has expired');
      }
      return uri;
    },
  };
}
