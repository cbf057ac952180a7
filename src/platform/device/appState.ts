import { AppState, type AppStateStatus } from 'react-native';

export type { AppStateStatus } from 'react-native';

/** Returns "active", "background" or, on an iPhone between the two, "inactive". */
export const currentAppState = (): AppStateStatus => AppState.currentState;

export function onAppStateChange(listener: (state: AppStateStatus) => void): () => void {
  const subscription = AppState.addEventListener('change', listener);
  return () => subscription.remove();
}
