import { useCallback, useEffect, useRef } from 'react';
import { useEvent } from './useEvent';

/** The pause in typing, in milliseconds, after which accounts are searched. */
export const SEARCH_QUERY_DEBOUNCE = 500;

/**
 * Returns a function that waits until no further call has come for the delay, and then runs the
 * latest callback with the last argument. A waiting call is dropped when the component unmounts.
 */
export function useDebounce<Argument>(
  callback: (argument: Argument) => unknown,
  delay: number,
): (argument: Argument) => void {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latest = useEvent(callback);
  useEffect(() => () => clearTimeout(timer.current), []);
  return useCallback(
    (argument) => {
      clearTimeout(timer.current);
      timer.current = setTimeout(() => latest(argument), delay);
    },
    [latest, delay],
  );
}

/**
 * Works like `useDebounce`, but returns a new function whenever one of the `dependencies` changes, so that
 * an effect that calls it runs again.
 */
export function useDebounceCallback<Argument>(
  callback: (argument: Argument) => unknown,
  delay: number,
  dependencies: readonly unknown[],
): (argument: Argument) => void {
  const debounced = useDebounce(callback, delay);
  return useCallback((argument) => debounced(argument), [debounced, ...dependencies]);
}
