import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import { translate } from '@/translations/translate';
import { EModalTypes, type SigningRequestData, type WcRequestEvent } from '@/types/signingRequests';
import { toast } from '../feedback/toast';
import { EEthMethod, EWeb3walletEvents, formatJsonRpcError } from './protocol';
import { respond, undeliveredResponse } from './responses';
import { waitingProposals } from './waitingProposals';

export interface SiteListener {
  open(request: SigningRequestData): void;
  /** A session has ended, now or while nobody was listening. */
  onSessionsChange(): void;
}

/**
 * What has been passed on in this run of the app: requests by their ids, as the kit repeats some after
 * a start, and proposals by their pairings, each of which may bring one.
 */
const seen = new Set<number | string>();
const isNew = (id: number | string) => !seen.has(id) && Boolean(seen.add(id));

/**
 * Passes on what sites ask, until the result is called. It begins with what they asked while the
 * wallet was closed, locked or switching its network.
 */
export function listenToSites(kit: IWalletKit, { open, onSessionsChange }: SiteListener) {
  let isListening = true;

  function openProposals() {
    for (const proposalRequest of waitingProposals(kit)) {
      if (isNew(proposalRequest.params.pairingTopic)) {
        open({ kind: EModalTypes.SessionProposalModal, proposalRequest });
      }
    }
  }

  async function route(request: WcRequestEvent) {
    const earlier = await undeliveredResponse(request);
    // Then it is left to the next listener.
    if (!isListening || !isNew(request.id)) return;
    if (earlier) return respond(request, earlier);
    if (request.params.request.method !== EEthMethod.EthSign) {
      return open({ kind: EModalTypes.SessionSignModal, wcSignRequest: request });
    }
    toast.error(translate('descriptions.dangerousTypeOfSigning'));
    respond(request, formatJsonRpcError(request.id));
  }

  const onRequest = (request: WcRequestEvent) =>
    void route(request).catch((error) =>
      debug.error("A site's request could not be opened", getErrorMessage(error)),
    );

  // The kit itself refuses every method that a session was not approved for.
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
