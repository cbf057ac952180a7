import { useEffect, useState } from 'react';
import { currentAppState, onAppStateChange } from '@/platform/device/appState';

/** A touch within this time was meant for what the user saw before. */
export const IGNORED_TOUCH_MS = 700;

/**
 * Returns false until the component has been on the screen long enough for the user to notice it. The time runs only
 * while the user sees the app.
 */
export function useIsTouchable(): boolean {
  const [isTouchable, setTouchable] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    function ignoreTouches() {
      clearTimeout(timer);
      setTouchable(false);
      if (currentAppState() === 'background') return;
      timer = setTimeout(() => setTouchable(true), IGNORED_TOUCH_MS);
    }
    ignoreTouches();
    const stopListening = onAppStateChange(ignoreTouches);
    return () => {
      stopListening();
      clearTimeout(timer);
    };
  }, []);
  return isTouchable;
}
