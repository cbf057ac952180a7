import type { IWalletKit } from '@reown/walletkit';
import { getErrorMessage } from '@/lib/errors';
import type { WcProposalEvent } from '@/types/signingRequests';
import { EWeb3walletEvents } from './protocol';

/** The events of pending proposals, by proposal id. */
const keptEvents = new Map<number, WcProposalEvent>();

/**
 * Keeps the events of all proposals, even while the wallet is locked or switching its network. Only
 * the event tells whether the site is a known scam. WalletKit stores proposals without this verdict, so
 * those of an earlier run have none.
 */
export function keepProposals(kit: IWalletKit): void {
  const { proposal, events } = kit.engine.signClient;
  for (const id of proposal.keys) keep(kit, { id, params: proposal.get(id) });
  // `kit.on` cannot be used here, because `kit.off` removes all listeners of an event.
  events.on(EWeb3walletEvents.SessionProposal, (event) => keep(kit, event));
}

function keep(kit: IWalletKit, event: WcProposalEvent): void {
  const { id, params } = event;
  // A site can overwrite these two values in WalletKit, which then cannot send a response.
  if (params.id !== id || params.pairingTopic !== pairingOf(kit, event)) {
    void endPairing(kit, event);
  } else if (!keptEvents.has(id)) {
    // Only the first event counts. If the code is scanned again, WalletKit repeats the event, but
    // takes the result of the verification from data that the site has sent.
    keptEvents.set(id, event);
  }
}

/** Returns the pending proposals, except those that are still being verified: their events follow. */
export const pendingProposals = (kit: IWalletKit): WcProposalEvent[] =>
  kit.engine.signClient.proposal.keys.flatMap((id) => keptEvents.get(id) ?? []);

const pairingOf = ({ core }: IWalletKit, { id, params }: WcProposalEvent): string =>
  core.history.records.get(id)?.topic ?? params.pairingTopic;

/**
 * Has to be called after the response to a proposal. Otherwise the site could send more proposals over
 * the pairing, which the user sees in no list. The site is not told, since it needs the pairing to open
 * the session.
 */
export async function endPairing(kit: IWalletKit, event: WcProposalEvent): Promise<void> {
  const { core, engine } = kit;
  const { proposal } = engine.signClient;
  const topic = pairingOf(kit, event);
  const reason = { code: 6000, message: 'The pairing has ended' };
  try {
    for (const id of proposal.keys) {
      if (pairingOf(kit, { id, params: proposal.get(id) }) !== topic) continue;
      keptEvents.delete(id);
      await proposal.delete(id, reason);
    }
    await core.pairing.pairings.delete(topic, reason);
    await core.relayer.unsubscribe(topic);
    await core.crypto.deleteSymKey(topic);
  } catch (error) {
    debug.error('A pairing could not be ended', getErrorMessage(error));
  }
}
