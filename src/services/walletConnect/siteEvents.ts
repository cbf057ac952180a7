import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import { translate } from '@/translations/translate';
import { EModalTypes, type SigningRequestData, type WcRequestEvent } from '@/types/signingRequests';
import { toast } from '../feedback/toast';
import { pendingProposals } from './pendingProposals';
import { EEthMethod, EWeb3walletEvents, formatJsonRpcError } from './protocol';
import { earlierResponse, respond } from './responses';
import { siteOf } from './siteMetadata';

export interface SiteListener {
  open(request: SigningRequestData): void;
  /** Is called when a session has ended, and once at the start, since one may have ended before. */
  onSessionsChange(): void;
}

/**
 * What was passed on in this run of the app: requests by id, since WalletKit repeats some after a
 * start, and proposals by the topic of their pairing, since only one is accepted for each pairing.
 */
const seen = new Set<number | string>();

/** Returns true only at the first call with an id. */
function isNew(id: number | string): boolean {
  if (seen.has(id)) return false;
  seen.add(id);
  return true;
}

/**
 * Passes on the requests and proposals of sites, until the returned function is called. It begins
 * with those that arrived while the wallet was closed, locked or switching its network.
 */
export function listenToSites(kit: IWalletKit, { open, onSessionsChange }: SiteListener) {
  let isListening = true;

  function openProposals() {
    for (const proposalRequest of pendingProposals(kit)) {
      if (isNew(proposalRequest.params.pairingTopic)) {
        open({ kind: EModalTypes.SessionProposalModal, proposalRequest });
      }
    }
  }

  async function route(request: WcRequestEvent) {
    const earlier = await earlierResponse(request);
    const session = kit.getActiveSessions()[request.topic];
    // Without a listener the request stays pending, and the next listener gets it. If the session has
    // ended, the site cannot receive a response.
    if (!isListening || !session || !isNew(request.id)) return;
    if (earlier) return respond(request, earlier);
    if (request.params.request.method !== EEthMethod.EthSign) {
      return open({
        kind: EModalTypes.SessionSignModal,
        wcSignRequest: request,
        site: siteOf(session),
      });
    }
    toast.error(translate('descriptions.dangerousTypeOfSigning'));
    respond(request, formatJsonRpcError(request.id));
  }

  const onRequest = (request: WcRequestEvent) =>
    void route(request).catch((error) =>
      debug.error("A site's request could not be opened", getErrorMessage(error)),
    );

  // WalletKit itself refuses every method that a session was not approved for.
  kit.on(EWeb3walletEvents.SessionRequest, onRequest);
  kit.on(EWeb3walletEvents.SessionProposal, openProposals);
  kit.on(EWeb3walletEvents.SessionDelete, onSessionsChange);
  const { events } = kit.engine.signClient;
  events.on('session_expire', onSessionsChange);

  onSessionsChange();
  openProposals();
  kit.getPendingSessionRequests().forEach(onRequest);

  return () => {
    isListening = false;
    kit.off(EWeb3walletEvents.SessionRequest, onRequest);
    kit.off(EWeb3walletEvents.SessionProposal, openProposals);
    kit.off(EWeb3walletEvents.SessionDelete, onSessionsChange);
    events.off('session_expire', onSessionsChange);
  };
}
