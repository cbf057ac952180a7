import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import type { WcProposalEvent } from '@/types/signingRequests';
import { EWeb3walletEvents } from './protocol';

const kept = new Map<number, WcProposalEvent>();

/**
 * Only the event of a proposal tells that its site is a known scam; the kit stores it without that.
 * So events are kept from the kit's start on, also while the wallet is locked or switching its
 * network. What an earlier run of the app has left has no verdict.
 */
export function keepProposals(kit: IWalletKit): void {
  const { proposal, events } = kit.engine.signClient;
  for (const id of proposal.keys) keep(kit, { id, params: proposal.get(id) });
  // Not `kit.on`: one `kit.off` silences all listeners of that event.
  events.on(EWeb3walletEvents.SessionProposal, (event) => keep(kit, event));
}

function keep(kit: IWalletKit, event: WcProposalEvent): void {
  const { id, params } = event;
  // The kit lets a site's parameters replace these two, and then finds no way to respond.
  if (params.id !== id || params.pairingTopic !== pairingOf(kit, event)) {
    void endPairing(kit, event);
  } else if (!kept.has(id)) {
    // When its code is scanned again, the kit repeats it with a verdict on what the site has sent.
    kept.set(id, event);
  }
}

/** Without those that are still being verified: their events will come. */
export const waitingProposals = (kit: IWalletKit): WcProposalEvent[] =>
  kit.engine.signClient.proposal.keys.flatMap((id) => kept.get(id) ?? []);

const pairingOf = ({ core }: IWalletKit, { id, params }: WcProposalEvent): string =>
  core.history.records.get(id)?.topic ?? params.pairingTopic;

/**
 * A pairing ends with the response to its proposal. It stands in no list, and its site could go on
 * raising sheets over it. The site is not told: it still needs the pairing to open the session.
 */
export async function endPairing(kit: IWalletKit, event: WcProposalEvent): Promise<void> {
  const { core, engine } = kit;
  const { proposal } = engine.signClient;
  const topic = pairingOf(kit, event);
  const reason = { code: 6000, message: 'The pairing has ended' };
  try {
    for (const id of proposal.keys) {
      if (pairingOf(kit, { id, params: proposal.get(id) }) !== topic) continue;
      kept.delete(id);
      await proposal.delete(id, reason);
    }
    await core.pairing.pairings.delete(topic, reason);
    await core.relayer.unsubscribe(topic);
    await core.crypto.deleteSymKey(topic);
  } catch (error) {
    debug.error('A pairing could not be ended', getErrorMessage(error));
  }
}
