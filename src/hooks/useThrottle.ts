import { useCallback, useRef } from 'react';
import { useEvent } from './useEvent';

/**
 * A function that runs the latest callback at once and drops the calls that come before the delay is
 * over. Nothing is made up for.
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

/** The same, but it changes to another callback only when one of the values changes. */
export function useThrottledCallback<Arguments extends unknown[]>(
  callback: (...given: Arguments) => unknown,
  delay: number,
  dependencies: readonly unknown[] = [],
): (...given: Arguments) => void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them
  return useThrottle(useCallback(callback, [...dependencies]), delay);
}
