import { useEffect, useReducer } from 'react';
import { ONE_MINUTE } from '@/lib/time';
import { getLockoutTimeLeft } from '@/store/entryAttempts/lockOut';
import { resumeLockout } from '@/store/entryAttempts/operations';
import { useDispatch, useSelector } from '@/store/hooks';

/** Returns for how many milliseconds no PIN may be entered, and keeps the value current. */
export function useLockout(): number {
  const dispatch = useDispatch();
  const timeLeftMs = getLockoutTimeLeft(useSelector(({ entryAttempts }) => entryAttempts));
  const [, recheck] = useReducer((count: number) => count + 1, 0);

  // The lockout is measured with a clock that starts again with the phone. The time that is left is then
  // stored again.
  useEffect(() => dispatch(resumeLockout()), [dispatch]);
  useEffect(() => {
    if (timeLeftMs === 0) return;
    // The timer runs in short steps: one timer cannot wait for a month, and the text about the
    // remaining time changes, too.
    const timer = setTimeout(recheck, Math.min(timeLeftMs, ONE_MINUTE / 2));
    return () => clearTimeout(timer);
  });
  return timeLeftMs;
}
