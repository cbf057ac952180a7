import { useEffect } from 'react';
import { currentAppState, onAppStateChange } from '@/platform/device/appState';
import { useEvent } from './useEvent';

/** Calls `callback` whenever the app changes directly from the background to the active state. */
export function useAppStateChange(callback: () => void): void {
  const onReturn = useEvent(callback);
  useEffect(() => {
    let last = currentAppState();
    return onAppStateChange((state) => {
      if (last === 'background' && state === 'active') onReturn();
      last = state;
    });
  }, [onReturn]);
}
