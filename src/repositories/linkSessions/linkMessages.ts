import { ABIDecoder, Name, PrivateKey, PublicKey, Serializer } from '@libs/chain-api/antelope';
import { SealedMessage, unsealMessage } from '@wharfkit/sealed-messages';
import type { ResolvedSigningRequest, SigningRequest } from '@wharfkit/signing-request';
import type { LinkSessionRecord } from '@/types/signingRequests';

// When the user logs in to a site with the wallet, the site can open a link session, and then send encrypted
// requests to the wallet. The info entry "link" of the log-in contains the session's name and key. In later
// requests it contains the time at which the site stops waiting.

/**
 * Returns the session that a log-in requests, if any. `requestAccount` is the site's account that the user has
 * seen. The request itself could name another site if it came over a session.
 */
export function sessionFromIdentityRequest(
  { request, signer, chainId }: ResolvedSigningRequest,
  requestAccount?: string,
): LinkSessionRecord | undefined {
  const entry = request.isIdentity() && request.getRawInfoKey('link');
  if (!entry) return undefined;
  try {
    const fields = new ABIDecoder(entry.array);
    const sessionName = String(Name.fromABI(fields));
    return {
      // The site's account is preferred, because the site can prove that it owns the account. It can choose
      // any session name, even that of another account.
      name: requestAccount ?? sessionName,
      publicKey: String(PublicKey.fromABI(fields)),
      network: String(chainId),
      actor: String(signer.actor),
      permission: String(signer.permission),
      requestAccount,
    };
  } catch {
    // A log-in without a readable session is still valid.
    return undefined;
  }
}

/**
 * Returns the time at which a site stops waiting for the response to its request, in milliseconds on the site's
 * own clock.
 */
export const responseDeadline = (request: SigningRequest): number =>
  request.getInfoKey('link', 'time_point_sec')?.toMilliseconds() ?? Number.POSITIVE_INFINITY;

/** An encrypted message of a site. */
export interface SealedRequest {
  senderKey: string;
  nonce: string;
  /**
   * Returns the signing link in the message, with the given scheme.
   *
   * @throws if the message was encrypted for another key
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
      // Sites that support all EOSIO networks use the common scheme. The chain id identifies the network.
      return message.replace(/^esr:/, `${scheme}:`);
    },
  };
}
