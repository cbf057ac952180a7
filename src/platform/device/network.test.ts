/*
 * Checks the order in which a listener hears of the network, with the browser's status and events
 * imitated.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { onNetworkStatus } from './network';

afterEach(() => vi.restoreAllMocks());

function setConnected(isConnected: boolean) {
  // The value changes before the event is sent, because a listener may read `navigator.onLine`
  // while handling it.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isConnected);
  window.dispatchEvent(new Event(isConnected ? 'online' : 'offline'));
}

test('the listener receives the current status, then each change, until it is removed', async () => {
  setConnected(true);
  const statuses: (boolean | null)[] = [];
  const stop = onNetworkStatus(({ isConnected }) => statuses.push(isConnected));
  await vi.waitFor(() => expect(statuses).toEqual([true]));
  setConnected(false);
  setConnected(true);
  expect(statuses).toEqual([true, false, true]);
  stop();
  setConnected(false);
  expect(statuses).toHaveLength(3);
});

test('a change that comes before the initial status replaces it', async () => {
  setConnected(true);
  const statuses: (boolean | null)[] = [];
  const stop = onNetworkStatus(({ isConnected }) => statuses.push(isConnected));
  setConnected(false);
  // A timer fires after the pending microtasks, so an initial status that was still queued would
  // have shown up as a second entry.
  await new Promise((resolve) => setTimeout(resolve));
  expect(statuses).toEqual([false]);
  stop();
});
