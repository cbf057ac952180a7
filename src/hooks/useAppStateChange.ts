import { useEffect } from 'react';
import { currentAppState, onAppStateChange } from '@/platform/device/appState';
import { useEvent } from './useEvent';

/**
 * Calls `callback` whenever the app changes directly from the background to the active state, with the
 * time in milliseconds since it was last active. An iPhone can suspend the app before it hears of the background.
 */
export function useAppStateChange(callback: (absence: number) => void): void {
  const onReturn = useEvent(callback);
  useEffect(() => {
    let last = currentAppState();
    let leftAt = Date.now();
    return onAppStateChange((state) => {
      if (last === 'active') leftAt = Date.now();
      if (last === 'background' && state === 'active') onReturn(Date.now() - leftAt);
      last = state;
    });
  }, [onReturn]);
}
