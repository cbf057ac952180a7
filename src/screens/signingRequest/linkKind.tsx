import { isApprovalOfProposal } from '@/repositories/signingRequests/blacklist';
import { callbackURIWithError, REQUEST_CANCELLED } from '@/services/web/callbacks';
import { norvixTransactions } from '@/store/transactions/norvixSigner';
import { translate } from '@/translations/translate';
import type { LinkRequest } from '@/types/signingRequests';
import { TransactionRequestInformation } from './actions/TransactionRequestInformation';
import { IdentityRequestInformation } from './IdentityRequestInformation';
import { norvixRequester } from './norvixRequester';
import type { RequestKind, Warning } from './requestKind';

/**
 * Warns if a proof of identity is addressed to another account than the site's, or signed by
 * another than the current one. Whoever has the proof can log in with it at its addressee. An
 * honest site may use another name there than that of its account, so the user decides.
 */
function proofWarning({ proof, account, resolved }: LinkRequest, warning?: Warning) {
  if (!proof) return warning;
  const { scope, signer } = proof;
  const lines = [
    warning?.description,
    scope && scope !== account && translate('signingRequest.provesElsewhere', { scope }),
    signer !== String(resolved.signer) && `${translate('signingRequest.authorizedBy')}: ${signer}`,
  ].filter((line) => typeof line === 'string' && line !== '');
  if (lines.length === 0) return undefined;
  return { look: 'caution', ...warning, description: lines.join('\n') } satisfies Warning;
}

export const linkKind: RequestKind<LinkRequest> = {
  useRequester(request) {
    const requester = norvixRequester(request);
    if (request.proof) return { ...requester, warning: proofWarning(request, requester.warning) };
    if (!request.actions.some(isApprovalOfProposal)) return requester;
    const description = translate('signingRequest.approvesProposal');
    return { ...requester, warning: { ...requester.warning, look: 'danger', description } };
  },
  Information: ({ request }) =>
    request.isIdentity ? (
      <IdentityRequestInformation />
    ) : (
      <TransactionRequestInformation request={request} />
    ),
  async approve(request, { repositories }) {
    const { signRequest } = await import('@/repositories/signingRequests/signRequest');
    try {
      await signRequest(request, norvixTransactions(repositories));
    } finally {
      request.goBack?.();
    }
  },
  reject: ({ callback }) => callbackURIWithError(callback, REQUEST_CANCELLED),
};
