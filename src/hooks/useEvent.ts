import { useCallback, useLayoutEffect, useRef } from 'react';

/**
 * Returns the same function for the life of the component. It runs the handler of the latest
 * render.
 */
export function useEvent<Arguments extends unknown[], Result>(
  handler: (...given: Arguments) => Result,
): (...given: Arguments) => Result {
  const latest = useRef(handler);
  useLayoutEffect(() => {
    latest.current = handler;
  });
  return useCallback((...given) => latest.current(...given), []);
}
