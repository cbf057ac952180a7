import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import { translate } from '@/translations/translate';
import {
  EModalTypes,
  type SigningRequestData,
  type WcProposalEvent,
  type WcRequestEvent,
} from '@/types/signingRequests';
import { toast } from '../feedback/toast';
import { EEthMethod, EWeb3walletEvents, formatJsonRpcError } from './protocol';
import { respond, undeliveredResponse } from './responses';
import { waitingProposals } from './waitingProposals';

export interface SiteListener {
  open(request: SigningRequestData): void;
  /** A session has ended, now or while nobody was listening. */
  onSessionsChange(): void;
}

/** Ids of what has been passed on in this run of the app. The kit repeats some after a start. */
const seen = new Set<number>();
const isNew = (id: number) => !seen.has(id) && Boolean(seen.add(id));

/**
 * Passes on what sites ask, until the result is called. It begins with what they asked while the
 * wallet was closed, locked or switching its network.
 */
export function listenToSites(kit: IWalletKit, { open, onSessionsChange }: SiteListener) {
  let isListening = true;

  function onProposal(proposalRequest: WcProposalEvent) {
    if (isNew(proposalRequest.id))
      open({ kind: EModalTypes.SessionProposalModal, proposalRequest });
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
  kit.on(EWeb3walletEvents.SessionProposal, onProposal);
  kit.on(EWeb3walletEvents.SessionDelete, onSessionsChange);
  const { events } = kit.engine.signClient;
  events.on('session_expire', onSessionsChange);

  onSessionsChange();
  waitingProposals(kit).forEach(onProposal);
  kit.getPendingSessionRequests().forEach(onRequest);

  return () => {
    isListening = false;
    kit.off(EWeb3walletEvents.SessionRequest, onRequest);
    kit.off(EWeb3walletEvents.SessionProposal, onProposal);
    kit.off(EWeb3walletEvents.SessionDelete, onSessionsChange);
    events.off('session_expire', onSessionsChange);
  };
}
