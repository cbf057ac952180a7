import { toast } from '@/services/feedback/toast';
import { callbackURIWithError, REQUEST_CANCELLED } from '@/services/web/callbacks';
import { removeSite } from '@/store/sessions/operations';
import { norvixTransactions } from '@/store/transactions/norvixSigner';
import { reloadAfterTransaction } from '@/store/transactions/staking';
import { translate } from '@/translations/translate';
import type { LinkRequest } from '@/types/signingRequests';
import { TransactionRequestInformation } from './actions/TransactionRequestInformation';
import { dangersOf } from './dangersOf';
import { IdentityRequestInformation } from './IdentityRequestInformation';
import { norvixRequester } from './norvixRequester';
import type { RequestKind, Warning } from './requestKind';

/**
 * Warns if the requested proof of identity is for another site (`scope`): with it, the requesting
 * site could log in there as the user. The user decides, because an honest site may use a scope
 * that differs from the name of its account. Also warns if the proof would be signed with another
 * permission than the current one. A warning about the requester is kept.
 */
function proofWarning(request: LinkRequest, requesterWarning?: Warning) {
  const { proof, account: siteAccount, resolved } = request;
  if (!proof) return requesterWarning;
  const { scope, signer } = proof;
  const lines = [
    requesterWarning?.description,
    scope && scope !== siteAccount && translate('signingRequest.provesElsewhere', { scope }),
    signer !== String(resolved.signer) && `${translate('signingRequest.authorizedBy')}: ${signer}`,
  ].filter((line) => typeof line === 'string' && line !== '');
  if (lines.length === 0) return undefined;
  return { look: 'caution', ...requesterWarning, description: lines.join('\n') } satisfies Warning;
}

function outcomeOf({ isIdentity, resolved }: LinkRequest): string {
  if (isIdentity) return translate('descriptions.connectionSuccessful');
  const isBroadcast = resolved.request.shouldBroadcast();
  return translate(isBroadcast ? 'send.sent' : 'signingRequest.signedForSite');
}

export const linkKind: RequestKind<LinkRequest> = {
  useRequester(request) {
    const isPayment = request.actions.some(({ name }) => name === 'transfer');
    const requester = { ...norvixRequester(request), isPayment };
    if (request.proof) return { ...requester, warning: proofWarning(request, requester.warning) };
    const description = dangersOf(request.actions);
    if (!description) return requester;
    return { ...requester, warning: { ...requester.warning, look: 'danger', description } };
  },
  Information: ({ request }) =>
    request.isIdentity ? (
      <IdentityRequestInformation />
    ) : (
      <TransactionRequestInformation request={request} />
    ),
  async approve(request, { dispatch, repositories }) {
    const { signRequest } = await import('@/repositories/signingRequests/signRequest');
    try {
      await signRequest(request, norvixTransactions(repositories));
    } finally {
      request.onHandled?.();
      request.closeScanner?.();
    }
    if (!request.isIdentity) dispatch(reloadAfterTransaction());
    toast.success(outcomeOf(request));
  },
  async disconnect({ site = '' }, { dispatch }) {
    dispatch(removeSite(site));
  },
  reject({ callback, onHandled }) {
    onHandled?.();
    return callbackURIWithError(callback, REQUEST_CANCELLED);
  },
};
