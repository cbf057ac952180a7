/*
 * Checks with a stub kit, built from event emitters and a plain array, how proposals from before
 * and after the start of listening reach `open`.
 */
import { EventEmitter } from 'node:events';
import type { IWalletKit } from '@reown/walletkit';
import { expect, test, vi } from 'vitest';
import { listenToSites } from './siteEvents';
import { keepProposals } from './waitingProposals';

test('proposals that came while nobody listened are shown once, each with its verdict', () => {
  const [ofEarlierRun, verified, beingVerified] = [{ id: 1 }, { id: 2 }, { id: 3 }];
  const pending = [ofEarlierRun];
  const events = Object.assign(new EventEmitter(), {
    getPendingSessionProposals: () => pending,
    getPendingSessionRequests: () => [],
    engine: { signClient: { events: new EventEmitter() } },
  });
  const kit = events as unknown as IWalletKit;
  const asScam = (params: { id: number }) => ({
    ...{ id: params.id, params },
    verifyContext: { verified: { isScam: true } },
  });

  // Only proposal 1 is pending at this call, which makes it the one from an earlier run.
  keepProposals(kit);
  // The stub returns this same array, so later reads see the added proposals.
  pending.push(verified, beingVerified);
  events.emit('session_proposal', asScam(verified));
  const open = vi.fn();
  listenToSites(kit, { open, onSessionsChange() {} });
  events.emit('session_proposal', asScam(beingVerified));

  expect(open.mock.calls.map(([request]) => request.proposalRequest)).toEqual([
    { id: 1, params: ofEarlierRun },
    asScam(verified),
    asScam(beingVerified),
  ]);
});
