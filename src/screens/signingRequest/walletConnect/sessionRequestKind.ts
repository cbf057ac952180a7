import { respondWithRejection } from '@/services/walletConnect/responses';
import { useSelector } from '@/store/hooks';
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
  approve: ({ wcSignRequest }, tools) => approveRequest(wcSignRequest, tools),
  reject: ({ wcSignRequest }) => respondWithRejection(wcSignRequest),
};
