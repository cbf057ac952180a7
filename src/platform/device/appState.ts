import { AppState, type AppStateStatus } from 'react-native';

export type { AppStateStatus } from 'react-native';

/** Returns "active", "background" or, on an iPhone between the two, "inactive". */
export const currentAppState = (): AppStateStatus => AppState.currentState;

export function onAppStateChange(listener: (state: AppStateStatus) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}

/**
 * Runs the work when the app is in front: at once, or when the user comes back. An "inactive" app can be covered by the
 * list of open apps, where people end it.
 */
export function runInForeground(work: () => void): void {
  if (currentAppState() === 'active') {
    work();
    return;
  }
  const stop = onAppStateChange((state) => {
    if (state !== 'active') return;
    stop();
    work();
  });
}

const TICK_MS = 500;

/**
 * Runs the work when the app has been in front for `ms`, in one look or in several short ones. Returns a function that
 * cancels it.
 */
export function runAfterTimeInFront(ms: number, work: () => void): () => void {
  let left = ms;
  const timer = setInterval(() => {
    if (currentAppState() !== 'active') return;
    left -= TICK_MS;
    if (left > 0) return;
    clearInterval(timer);
    work();
  }, TICK_MS);
  return () => clearInterval(timer);
}
