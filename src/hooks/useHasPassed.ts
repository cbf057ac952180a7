import { useEffect, useState } from 'react';
import { ONE_MINUTE } from '@/lib/time';

/**
 * Tells whether an instant, in milliseconds since the epoch, has passed. The component renders
 * again when it does.
 */
export function useHasPassed(instant: number): boolean {
  const [checks, setChecks] = useState(0);
  const left = instant - Date.now();
  const hasPassed = left <= 0;
  useEffect(() => {
    if (hasPassed || !Number.isFinite(instant)) return;
    // Long timers overflow, and they stop while the phone sleeps.
    const delay = Math.min(instant - Date.now(), ONE_MINUTE);
    const timer = setTimeout(() => setChecks(checks + 1), delay);
    return () => clearTimeout(timer);
  }, [instant, hasPassed, checks]);
  return hasPassed;
}
