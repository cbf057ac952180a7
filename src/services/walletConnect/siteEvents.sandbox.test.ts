/*
 * These tests run listenToSites against the kit from web3wallet.require and write sites'
 * proposals, sessions and requests straight into its stores. The kit and the listener's set of
 * seen ids outlive each test, and listeners are left running, so pairing topics and request ids
 * must not recur between tests.
 */
import type { WalletKitTypes } from '@reown/walletkit';
import { expect, test, vi } from 'vitest';
import type { WcRequestEvent } from '@/types/signingRequests';
import { keepProposals } from './pendingProposals';
import { formatJsonRpcResult } from './protocol';
import { respond } from './responses';
import { listenToSites } from './siteEvents';
import { web3wallet } from './web3wallet';

const scam = (id: number) =>
  ({
    id,
    params: { id, pairingTopic: String(id) },
    verifyContext: { verified: { isScam: true } },
  }) as WalletKitTypes.SessionProposal;

test('proposals that arrived while there was no listener are shown once, with their verdict', async () => {
  const kit = await web3wallet.require();
  const { proposal: stored, events } = kit.engine.signClient;
  const open = vi.fn();
  const listen = () => listenToSites(kit, { open, onSessionsChange() {} });
  const verified = scam(1);
  const beingVerified = scam(2);
  const old = scam(3);

  // There is no listener during a switch of the network. WalletKit stores a proposal, verifies it, and
  // then emits the event.
  const stop = listen();
  stop();
  for (const { id, params } of [verified, beingVerified]) await stored.set(id, params);
  events.emit('session_proposal', verified);
  // Proposal 2 is stored here but has had no event. Opening it now would show it without its
  // verdict, and the later event could not correct that, since a pairing topic passes isNew only
  // once.
  listen();
  events.emit('session_proposal', beingVerified);

  // A proposal from an earlier run of the app gets no event, but is shown too.
  await stored.set(old.id, old.params);
  keepProposals(kit);
  // The second listener still runs and shares `open` with this one, so a proposal shown twice
  // would appear as an extra call.
  listen();

  expect(open.mock.calls.map(([request]) => request.proposalRequest)).toEqual([
    verified,
    beingVerified,
    { id: old.id, params: old.params },
  ]);
});

test('a pending request is not shown if its session has ended', async () => {
  const kit = await web3wallet.require();
  const { session, pendingRequest } = kit.engine.signClient;
  const params = { request: { method: 'personal_sign' } };
  // The index serves as the id: request 0 belongs to "ended", which gets no session, and request 1
  // to "open".
  for (const [id, topic] of ['ended', 'open'].entries()) {
    const request: object = { id, topic, params };
    await pendingRequest.set(id, request as Parameters<typeof pendingRequest.set>[1]);
  }
  const openSession: object = { topic: 'open', peer: { metadata: {} } };
  await session.set('open', openSession as Parameters<typeof session.set>[1]);
  const open = vi.fn();
  listenToSites(kit, { open, onSessionsChange() {} });
  // Routing first awaits earlierResponse, hence the poll. The metadata has no URL, so siteOf falls
  // back to the topic.
  await expect.poll(() => open.mock.calls.map(([request]) => request.site)).toEqual(['open']);
});

test('a paid request that the relay repeats after a restart is answered, but not shown', async () => {
  const kit = await web3wallet.require();
  const { core, session, pendingRequest } = kit.engine.signClient;
  const topic = 'bakery';
  const shop: object = { topic, peer: { metadata: {} } };
  await session.set(topic, shop as Parameters<typeof session.set>[1]);
  const payment = { method: 'eth_sendTransaction', params: [] };
  const request = { id: 70, topic, params: { request: payment } } as unknown as WcRequestEvent;
  const receive = async () => {
    core.history.set(topic, { id: 70, jsonrpc: '2.0', method: 'wc_sessionRequest', params: {} });
    // The copy matters: respond remembers requests by object, and would ignore a repeat that was
    // the same object.
    await pendingRequest.set(request.id, { ...request });
  };
  // Stands in for a delivery: it records the response in the history, where earlierResponse looks
  // first, and ends the pending state.
  const delivered = vi.spyOn(kit, 'respondSessionRequest').mockImplementation(async (message) => {
    await core.history.resolve(message.response);
    await pendingRequest.delete(request.id, { code: 0, message: '' });
  });
  const response = formatJsonRpcResult(request.id, '0x70');
  await receive();
  respond(request, response);
  const isSaved = () => core.storage.getItem(`wallet:response:${request.id}`);
  await expect.poll(() => delivered.mock.calls.length).toBe(1);
  // The saved copy is removed last, so from here only the history can supply the response.
  await expect.poll(isSaved).toBeUndefined();

  await receive();
  const open = vi.fn();
  listenToSites(kit, { open, onSessionsChange() {} });
  await expect.poll(() => delivered.mock.calls).toEqual(Array(2).fill([{ topic, response }]));
  // The second delivery has happened by now, so the repeat has already been routed.
  expect(open).not.toHaveBeenCalled();
});
