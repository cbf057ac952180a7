import { ABIDecoder, Name, PrivateKey, PublicKey, Serializer } from '@libs/chain-api/antelope';
import { SealedMessage, unsealMessage } from '@wharfkit/sealed-messages';
import type { ResolvedSigningRequest, SigningRequest } from '@wharfkit/signing-request';
import type { LinkSessionRecord } from '@/types/signingRequests';
import { decodeLink } from '../signingRequests/decodeLink';
import { claimedAccount } from '../signingRequests/findRequester';

// The messages between sites and wallets of the EOSIO family. The info entry "link" of an identity request
// contains the session's name and key. In a later request it contains the time at which the site stops
// waiting.

/** Returns the session that a signed identity request asks for, if any. */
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
      // The session can have any name, even that of another site's account.
      name: requestAccount ?? sessionName,
      publicKey: String(PublicKey.fromABI(fields)),
      network: String(chainId),
      actor: String(signer.actor),
      permission: String(signer.permission),
      requestAccount,
    };
  } catch {
    // The log-in itself is still valid.
    return undefined;
  }
}

/** Returns the time in milliseconds at which a site stops waiting for the response to its request. */
export const responseDeadline = (request: SigningRequest): number =>
  request.getInfoKey('link', 'time_point_sec')?.toMilliseconds() ?? Number.POSITIVE_INFINITY;

export interface SealedRequest {
  senderKey: string;
  nonce: string;
  /**
   * Returns the signing link in the message, with the given scheme.
   *
   * @throws if the message was encrypted for another key, contains no request, or has expired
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
      // Sites that support the whole family use its common scheme. The chain id identifies the network.
      const uri = message.replace(/^esr:/, `${scheme}:`);
      if (responseDeadline(decodeLink(uri, { scheme })) < Date.now()) {
        throw new Error('The request has expired');
      }
      return uri;
    },
  };
}
