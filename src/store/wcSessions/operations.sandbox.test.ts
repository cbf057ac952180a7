/*
 * Runs the session operations against a real WalletConnect client and a relay that can be made to
 * fail. A session and a pending request are put straight into the client's own stores, since no
 * site takes part. A sync must then copy only the shown fields to the state, and a removal must
 * clear both sides without the relay.
 */
import { expect, test } from 'vitest';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { settings } from '@/settings/settings';
import type { RepositorySet } from '@/types/repositories';
import { SandboxControl } from '../../../sandbox/control';
import { configureStore } from '../configureStore';
import { removeWCSession, syncWCSessions } from './operations';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

test('only the description of a site is saved, and it can be removed while the relay is down', async () => {
  const kit = await web3wallet.require();
  const { session, pendingRequest, core } = kit.engine.signClient;
  const topic = await core.crypto.setSymKey('ab'.repeat(32));
  const metadata = { name: 'Bakery', url: 'https://bakery.example', icons: ['https://icon'] };
  // Put in two places of the session, so that the exact comparison after the sync fails if either
  // is copied.
  const ownData = 'x'.repeat(1000);
  const peer = { publicKey: '', metadata: { ...metadata, redirect: { native: ownData } } };
  // Counted in seconds, one hour ahead.
  const expiry = Math.floor(Date.now() / 1000) + 3600;
  const self = { publicKey: '' };
  const fields: object = { topic, self, peer, expiry, sessionProperties: { ownData } };
  await session.set(topic, fields as Parameters<typeof session.set>[1]);
  const request: object = { id: 1, topic, params: {} };
  await pendingRequest.set(1, request as Parameters<typeof pendingRequest.set>[1]);

  const { dispatch, getState } = configureStore({} as RepositorySet).store;
  dispatch(syncWCSessions());
  expect(getState().wcSessions).toEqual([{ topic, peer: { metadata } }]);

  // Set only after the sync, so that the removal alone meets the failure.
  await control.fault('relay', { status: 503 });
  await dispatch(removeWCSession(topic));
  expect(getState().wcSessions).toEqual([]);
  // The client must forget the session too, or the next sync would list it again.
  expect([kit.getActiveSessions(), kit.getPendingSessionRequests()]).toEqual([{}, []]);
});
