import { useEffect } from 'react';
import { currentAppState, onAppStateChange } from '@/platform/device/appState';
import { useEvent } from './useEvent';

/**
 * Calls `callback` whenever the app changes directly from the background to the active state, with the
 * time in milliseconds that it spent in the background.
 */
export function useAppStateChange(callback: (absence: number) => void): void {
  const onReturn = useEvent(callback);
  useEffect(() => {
    let last = currentAppState();
    let lastChange = Date.now();
    return onAppStateChange((state) => {
      if (last === 'background' && state === 'active') onReturn(Date.now() - lastChange);
      last = state;
      lastChange = Date.now();
    });
  }, [onReturn]);
}
