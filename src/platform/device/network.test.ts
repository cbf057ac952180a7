import { afterEach, expect, test, vi } from 'vitest';
import { onNetworkStatus } from './network';

afterEach(() => vi.restoreAllMocks());

function connect(isConnected: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isConnected);
  window.dispatchEvent(new Event(isConnected ? 'online' : 'offline'));
}

test('the listener receives the current status, then each change, until it is removed', async () => {
  connect(true);
  const reports: (boolean | null)[] = [];
  const stop = onNetworkStatus(({ isConnected }) => reports.push(isConnected));
  await vi.waitFor(() => expect(reports).toEqual([true]));
  connect(false);
  connect(true);
  expect(reports).toEqual([true, false, true]);
  stop();
  connect(false);
  expect(reports).toHaveLength(3);
});

test('a change that comes before the initial status replaces it', async () => {
  connect(true);
  const reports: (boolean | null)[] = [];
  const stop = onNetworkStatus(({ isConnected }) => reports.push(isConnected));
  connect(false);
  await new Promise((resolve) => setTimeout(resolve));
  expect(reports).toEqual([false]);
  stop();
});
