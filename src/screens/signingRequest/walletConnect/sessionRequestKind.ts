import { broadcastAgain } from '@/repositories/payments/evmSender';
import { respondIfPaid, respondWithRejection } from '@/services/walletConnect/responses';
import { siteOf } from '@/services/walletConnect/siteMetadata';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { getWalletAddress } from '@/store/account/walletSessions';
import { useSelector } from '@/store/hooks';
import { removeWCSession } from '@/store/wcSessions/operations';
import { wcSessionsSelector } from '@/store/wcSessions/selector';
import type { WcRequest } from '@/types/signingRequests';
import type { RequestKind } from '../requestKind';
import { approveRequest } from './approveRequest';
import { CallInformation } from './CallInformation';
import { useFee } from './useFee';
import { sessionRequester } from './wcRequester';

export const sessionRequestKind: RequestKind<WcRequest> = {
  useRequester({ wcSignRequest }) {
    const sessions = useSelector(wcSessionsSelector);
    const session = sessions.find(({ topic }) => topic === wcSignRequest.topic);
    return sessionRequester(wcSignRequest, session?.peer.metadata);
  },
  useFee: ({ wcSignRequest }) => useFee(wcSignRequest),
  Information: CallInformation,
  async approve({ wcSignRequest }, tools) {
    const payer = tools.dispatch(getWalletAddress());
    const earlier = await respondIfPaid(wcSignRequest, payer);
    if (earlier) await broadcastAgain(earlier.receipt);
    else await approveRequest(wcSignRequest, tools);
  },
  async disconnect({ site }, { dispatch }) {
    const sessions = Object.values(web3wallet.instance?.getActiveSessions() ?? {});
    const ofSite = sessions.filter((session) => siteOf(session) === site);
    await Promise.all(ofSite.map(({ topic }) => dispatch(removeWCSession(topic))));
  },
  reject: ({ wcSignRequest }) => respondWithRejection(wcSignRequest),
};
