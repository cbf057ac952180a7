import { Serializer, Transaction } from '@libs/chain-api/antelope';
import type { SignedTransaction } from '@libs/chain-api/nodeClient';
import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { ResolvedSigningRequest } from '@wharfkit/signing-request';
import { getErrorMessage } from '@/lib/errors';
import { openUrl } from '@/lib/links';
import { isIosAppOnMac } from '@/platform/device/app';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { callbackURIWithError, callbackURIWithProcessed } from '@/services/web/callbacks';
import { findRepeated, rememberPayment } from '@/services/web/siteReceipts';
import { translate } from '@/translations/translate';
import type { NorvixTransactionRepository } from '@/types/repositories';
import type { LinkRequest } from '@/types/signingRequests';
import { sessionFromIdentityRequest } from '../linkSessions/linkMessages';
import { sessionManagerService } from '../linkSessions/sessionManagerService';
import { claimedAccount } from './findRequester';

type Chain = Pick<
  NorvixTransactionRepository,
  'getAvailableKeys' | 'pushSignedTransaction' | 'sign' | 'sendRequested'
>;

interface Signed {
  signatures: string[];
  /** The serialised transaction in hexadecimal. */
  transaction: string;
  /** The transaction's block, or 0 if the transaction was only signed or its block is unknown. */
  blockNumber: number;
}

/** A site can ask for the same payment by a link and over its session, where the request does not have to name it. */
const requesterOf = ({ resolved, account }: LinkRequest) =>
  claimedAccount(resolved.request) ?? account;

/**
 * Signs the request, broadcasts the transaction if requested, and sends the outcome to the requester.
 *
 * @throws the reason of a failure after it was sent to the requester
 */
export async function signRequest(request: LinkRequest, chain: Chain): Promise<void> {
  // A linked site can show the same request as a code, which does not have to name it.
  const payment = JSON.stringify([request.chainId, request.actions]);
  const earlier = request.isIdentity ? undefined : await findRepeated<Signed>(payment);
  if (earlier && !earlier.receipt) {
    // The app was closed during the first payment, which may have been made.
    callbackURIWithError(request.callback, new UnconfirmedError().message);
    throw new UserCancelledError();
  }
  let signed: Signed;
  try {
    signed = earlier?.receipt ?? (await signAndBroadcast(request, chain, payment));
  } catch (error) {
    const isCancelled = error instanceof UserCancelledError;
    const reason = isCancelled ? 'Request cancelled from Tolvane Wallet' : getErrorMessage(error);
    if (!isCancelled) debug.error('Error while signing request', reason);
    callbackURIWithError(request.callback, reason);
    throw error;
  }
  // Many sites broadcast the transaction themselves, so one that was only signed counts too.
  if (!earlier && !request.isIdentity) rememberPayment(payment, signed);
  if (earlier && request.resolved.request.shouldBroadcast()) await broadcastAgain(signed, chain);
  // Money may have moved, so no error after this point counts as a failure.
  await respond(request, signed).catch((error) =>
    debug.error('The site did not receive its response', getErrorMessage(error)),
  );
  if (earlier) throw new UserCancelledError();
}

/** Makes an earlier payment if the network has lost it. The chain executes the same transaction only once. */
const broadcastAgain = ({ signatures, transaction }: Signed, chain: Chain) =>
  chain
    .pushSignedTransaction({ signatures, serializedTransaction: hexToBytes(transaction) })
    .catch((error) => debug.log('An earlier payment was not repeated', getErrorMessage(error)));

/** Throws if the site no longer waits: its user may already have paid in another way. */
function requireWaitingSite({ expiresAt = Number.POSITIVE_INFINITY }: LinkRequest): void {
  if (expiresAt < Date.now()) throw new Error(translate('signingRequest.noLongerAwaited'));
}

async function signAndBroadcast(
  request: LinkRequest,
  chain: Chain,
  payment: string,
): Promise<Signed> {
  const { chainId, resolved, actions } = request;
  requireWaitingSite(request);
  const [key] = await chain.getAvailableKeys();
  if (!key) throw new Error('No walletPublicKey found');
  const { serializedTransaction } = resolved;
  const sign = async () => {
    const signed = await chain.sign({ chainId, requiredKeys: [key], serializedTransaction });
    // This is checked again, because the user can take any time to type the PIN.
    requireWaitingSite(request);
    if (!request.isIdentity) await rememberPayment(payment);
    return signed;
  };
  const toResponse = (signed: SignedTransaction, blockNumber = 0) => ({
    signatures: signed.signatures,
    transaction: bytesToHex(signed.serializedTransaction),
    blockNumber,
  });
  if (!resolved.request.shouldBroadcast()) return toResponse(await sign());

  const made = await chain.sendRequested(actions, sign, requesterOf(request));
  return toResponse(made, made.processed.block_num);
}

/**
 * Returns the request with the signed transaction. It may be that of an earlier request, whose header was another one. Sites
 * that broadcast it themselves read the header from the request.
 */
function withSigned(
  { request, signer, resolvedTransaction, chainId }: ResolvedSigningRequest,
  data: string,
) {
  const transaction = Serializer.decode({ data, type: Transaction });
  const { req } = request.data;
  if (req.variantName === 'transaction' && !request.requiresTapos()) req.value = transaction;
  return new ResolvedSigningRequest(request, signer, transaction, resolvedTransaction, chainId);
}

async function respond(linkRequest: LinkRequest, signed: Signed) {
  const { scheme, resolved, account, isProven } = linkRequest;
  const { request } = resolved;
  const callback = withSigned(resolved, signed.transaction).getCallback(
    signed.signatures,
    signed.blockNumber,
  );
  if (callback) {
    const session = sessionFromIdentityRequest(resolved, account);
    const linkFields =
      session && (await sessionManagerService.addSession({ ...session, isProven }));
    // `bn` and `req` are replaced: the library omits the block number 0, and encodes the request with its own
    // scheme.
    const compress = true;
    const slashes = false;
    const req = request.encode(compress, slashes, `${scheme}:`);
    const payload = { ...callback.payload, bn: String(signed.blockNumber), req, ...linkFields };
    // Any other callback is a page to open in the browser, which the wallet does not do.
    if (callback.background) callbackURIWithProcessed(callback.url, payload);
  }
  const returnPath = request.getInfoKey('return_path');
  if (returnPath && !isIosAppOnMac()) await openUrl(returnPath);
}
