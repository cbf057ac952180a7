import { useEffect, useState } from 'react';
import { ONE_SECOND } from '@/lib/time';
import { useEvent } from './useEvent';

const secondsUntil = (end: number) => Math.max(0, Math.ceil((end - Date.now()) / ONE_SECOND));

/**
 * Returns the number of seconds left until `end`, and keeps it current. `end` is a time in milliseconds
 * since the epoch. `onEnd` runs once when that time has come.
 */
export function useSecondsLeft(end: number, onEnd: () => void): number {
  const [left, setLeft] = useState(() => secondsUntil(end));
  const finish = useEvent(onEnd);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const tick = () => {
      setLeft(secondsUntil(end));
      const rest = end - Date.now();
      // The next tick comes at the next full second: fixed intervals would drift, and
      // would sometimes skip a second.
      if (rest > 0) timer = setTimeout(tick, rest % ONE_SECOND || ONE_SECOND);
      else finish();
    };
    tick();
    return () => clearTimeout(timer);
  }, [end, finish]);
  return left;
}
