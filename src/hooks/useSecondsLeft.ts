import { useEffect, useState } from 'react';
import { ONE_SECOND } from '@/lib/time';
import { useEvent } from './useEvent';

const secondsUntil = (end: number) => Math.max(0, Math.ceil((end - Date.now()) / ONE_SECOND));

/**
 * The seconds until an instant, in milliseconds since the epoch, kept current. `onEnd` runs once when
 * it has come.
 */
export function useSecondsLeft(end: number, onEnd: () => void): number {
  const [left, setLeft] = useState(() => secondsUntil(end));
  const finish = useEvent(onEnd);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const tick = () => {
      setLeft(secondsUntil(end));
      const rest = end - Date.now();
      // When the next full second is over: whole intervals would drift, and skip one now and then.
      if (rest > 0) timer = setTimeout(tick, rest % ONE_SECOND || ONE_SECOND);
      else finish();
    };
    tick();
    return () => clearTimeout(timer);
  }, [end, finish]);
  return left;
}
