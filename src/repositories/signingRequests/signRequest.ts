import { getErrorMessage } from '@/lib/errors';
import { openUrl } from '@/lib/links';
import { isIosAppOnMac } from '@/platform/app';
import { UserCancelledError } from '@/platform/userCancelledError';
import { callbackURIWithError, callbackURIWithProcessed } from '@/services/web/callbacks';
import { translate } from '@/translations/translate';
import type { NorvixTransactionRepository } from '@/types/repositories';
import type { LinkRequest } from '@/types/signingRequests';
import { sessionFromIdentityRequest } from '../linkSessions/linkMessages';
import { sessionManagerService } from '../linkSessions/sessionManagerService';

type Chain = Pick<NorvixTransactionRepository, 'getAvailableKeys' | 'sign' | 'sendRequested'>;

interface Signed {
  signatures: string[];
  /** 0 when it was only signed. */
  blockNumber: number;
}

/**
 * Signs, broadcasts if the request asks for it, and tells the requester how it ended.
 *
 * @throws what has kept it from that, after the requester was told
 */
export async function signRequest(request: LinkRequest, chain: Chain): Promise<void> {
  let signed: Signed;
  try {
    signed = await signAndBroadcast(request, chain);
  } catch (error) {
    const isCancelled = error instanceof UserCancelledError;
    const reason = isCancelled ? 'Request cancelled from Tolvane Wallet' : getErrorMessage(error);
    if (!isCancelled) debug.error('Error while signing request', reason);
    callbackURIWithError(request.callback, reason);
    throw error;
  }
  // Money may have moved: nothing that fails from here on makes a failure of it.
  await respond(request, signed).catch((error) =>
    debug.error('The requester could not be told', getErrorMessage(error)),
  );
}

/** A site that has given up has told its user so, who will pay in another way. */
function requireAwaited({ expiresAt = Number.POSITIVE_INFINITY }: LinkRequest): void {
  if (expiresAt < Date.now()) throw new Error(translate('signingRequest.noLongerAwaited'));
}

async function signAndBroadcast(request: LinkRequest, chain: Chain): Promise<Signed> {
  const { chainId, resolved, actions } = request;
  requireAwaited(request);
  const [key] = await chain.getAvailableKeys();
  if (!key) throw new Error('No walletPublicKey found');
  const { serializedTransaction } = resolved;
  const signatures: string[] = [];
  const sign = async () => {
    const signed = await chain.sign({ chainId, requiredKeys: [key], serializedTransaction });
    // Once more: the PIN can take any time.
    requireAwaited(request);
    signatures.push(...signed.signatures);
    return signed;
  };
  if (!resolved.request.shouldBroadcast()) {
    await sign();
    return { signatures, blockNumber: 0 };
  }
  const { processed } = await chain.sendRequested(actions, sign);
  return { signatures, blockNumber: processed.block_num };
}

async function respond(
  { scheme, resolved, isProven }: LinkRequest,
  { signatures, blockNumber }: Signed,
) {
  const { request } = resolved;
  const callback = resolved.getCallback(signatures, blockNumber);
  if (callback) {
    const session = sessionFromIdentityRequest(resolved);
    const linkFields =
      session && (await sessionManagerService.addSession({ ...session, isProven }));
    // The codec leaves out block 0, and writes links with a scheme of its own.
    const req = request.encode(true, false, `${scheme}:`);
    const payload = { ...callback.payload, bn: String(blockNumber), req, ...linkFields };
    if (callback.background) callbackURIWithProcessed(callback.url, payload);
  }
  const returnPath = request.getInfoKey('return_path');
  if (returnPath && !isIosAppOnMac()) await openUrl(returnPath);
}
