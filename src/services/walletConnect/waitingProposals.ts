import type { IWalletKit } from '@reown/walletkit';
import type { WcProposalEvent } from '@/types/signingRequests';
import { EWeb3walletEvents } from './protocol';

const kept = new Map<number, WcProposalEvent>();

/**
 * Only the event of a proposal tells that its site is a known scam; the kit stores it without that.
 * So events are kept from the kit's start on, also while the wallet is locked or switching its
 * network. What an earlier run of the app has left has no verdict.
 */
export function keepProposals(kit: IWalletKit): void {
  for (const params of Object.values(kit.getPendingSessionProposals())) {
    kept.set(params.id, { id: params.id, params });
  }
  // Not `kit.on`: one `kit.off` silences all listeners of that event.
  kit.engine.signClient.events.on(EWeb3walletEvents.SessionProposal, (proposal) =>
    kept.set(proposal.id, proposal),
  );
}

/** Without those that are still being verified: their events will come. */
export const waitingProposals = (kit: IWalletKit): WcProposalEvent[] =>
  Object.values(kit.getPendingSessionProposals()).flatMap(({ id }) => kept.get(id) ?? []);
