import { useCallback } from 'react';
import { useEvent } from './useEvent';

/**
 * Returns a function that runs the handler of the latest render, after React has rendered what happened before. A busy
 * phone hands over typed characters and the press of a button in one batch. React renders typing in a microtask of its
 * own, before this one.
 */
export function useAfterRender(handler: () => void): () => void {
  const run = useEvent(handler);
  return useCallback(() => queueMicrotask(run), [run]);
}
