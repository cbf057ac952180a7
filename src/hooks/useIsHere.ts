import { useCallback, useEffect, useRef } from 'react';

/** Tells, when something has taken its time, whether the component is still there. */
export function useIsHere(): () => boolean {
  const isHere = useRef(true);
  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);
  return useCallback(() => isHere.current, []);
}
