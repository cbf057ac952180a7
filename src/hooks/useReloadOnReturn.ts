import { useEffect } from 'react';
import { target } from '@/platform/target';

/**
 * Reloads a page of the web build that the browser shows again after Back. It still has everything in memory: the next
 * person at the computer could read a typed phrase, or pay with it.
 */
export function useReloadOnReturn(): void {
  useEffect(() => {
    if (target !== 'web') return;
    const reload = ({ persisted }: PageTransitionEvent) => {
      if (!persisted) return;
      // A reload can be slow, and the browser's Stop button cancels it.
      document.body.replaceChildren();
      location.reload();
    };
    window.addEventListener('pageshow', reload);
    return () => window.removeEventListener('pageshow', reload);
  }, []);
}
