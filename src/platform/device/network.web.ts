import type { NetworkStatus } from './network';

/** The browser's own events are used, so that the first screen need not load Expo's module. */
export function onNetworkStatus(listener: (status: NetworkStatus) => void): () => void {
  const listening = new AbortController();
  const { signal } = listening;
  let hasReported = false;
  const report = () => {
    hasReported = true;
    listener({ isConnected: navigator.onLine });
  };
  queueMicrotask(() => {
    if (!hasReported && !signal.aborted) report();
  });
  window.addEventListener('online', report, { signal });
  window.addEventListener('offline', report, { signal });
  return () => listening.abort();
}
