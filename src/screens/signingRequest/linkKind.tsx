import { isApprovalOfProposal } from '@/repositories/signingRequests/blacklist';
import { callbackURIWithError, REQUEST_CANCELLED } from '@/services/web/callbacks';
import { norvixTransactions } from '@/store/transactions/norvixSigner';
import { translate } from '@/translations/translate';
import type { LinkRequest } from '@/types/signingRequests';
import { TransactionRequestInformation } from './actions/TransactionRequestInformation';
import { IdentityRequestInformation } from './IdentityRequestInformation';
import { norvixRequester } from './norvixRequester';
import type { RequestKind } from './requestKind';

export const linkKind: RequestKind<LinkRequest> = {
  useRequester(request) {
    const requester = norvixRequester(request);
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
