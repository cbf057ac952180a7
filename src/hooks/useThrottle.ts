import { useCallback, useRef } from 'react';
import { useEvent } from './useEvent';

/**
 * Returns a function that runs the latest callback at once, and ignores further calls until the delay is
 * over.
 */
export function useThrottle<Arguments extends unknown[]>(
  callback: (...given: Arguments) => unknown,
  delay: number,
): (...given: Arguments) => void {
  const isOpen = useRef(true);
  return useEvent((...given: Arguments) => {
    if (!isOpen.current) return;
    isOpen.current = false;
    try {
      callback(...given);
    } finally {
      setTimeout(() => {
        isOpen.current = true;
      }, delay);
    }
  });
}

/** Works like `useThrottle`, but takes over a new callback only when one of the `dependencies` changes. */
export function useThrottledCallback<Arguments extends unknown[]>(
  callback: (...given: Arguments) => unknown,
  delay: number,
  dependencies: readonly unknown[] = [],
): (...given: Arguments) => void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them
  return useThrottle(useCallback(callback, [...dependencies]), delay);
}
