import { getTimeLeft, ONE_MINUTE } from '@/lib/time';
import { monotonicNow } from '@/platform/device/monotonicClock';
import type { EntryAttemptsState } from './state';

/** The number of wrong PINs in a row that do not lock the keypad. */
export const MAX_AVAILABLE_ATTEMPTS = 5;
/** Each further wrong PIN locks the keypad for this many times as long as the one before. */
const LOCKOUT_FACTOR = 5;
/** A month, in minutes. */
const MAX_LOCKOUT_TIME = 43_800;

/** Returns how long the keypad is locked after `count` wrong PINs in a row, in milliseconds. */
export function getLockoutTimeFromEnteredAttempts(count: number): number {
  if (count <= MAX_AVAILABLE_ATTEMPTS) return 0;
  const minutes = LOCKOUT_FACTOR ** (count - MAX_AVAILABLE_ATTEMPTS - 1);
  return Math.min(minutes, MAX_LOCKOUT_TIME) * ONE_MINUTE;
}

/** Returns the state of a keypad that is locked from now on. If `durationMs` is 0, it is not locked. */
export function createLockout(durationMs: number, attemptsCount?: number): EntryAttemptsState {
  if (durationMs === 0) return { attemptsCount };
  const now = monotonicNow();
  return {
    attemptsCount,
    unlockingTime: Date.now() + durationMs,
    steadyUnlockingTime: now && { ...now, milliseconds: now.milliseconds + durationMs },
  };
}

/**
 * Returns the milliseconds until a PIN may be entered. While the phone stays on, they do not depend on
 * its date. After a restart they do, but they are never more than the whole lockout.
 */
export function getLockoutTimeLeft(attempts: EntryAttemptsState): number {
  const { attemptsCount = 0, unlockingTime, steadyUnlockingTime: end } = attempts;
  const now = monotonicNow();
  const hasStayedOn = now !== undefined && now.run === end?.run;
  const left = hasStayedOn ? end.milliseconds - now.milliseconds : getTimeLeft(unlockingTime);
  return Math.min(Math.max(0, left), getLockoutTimeFromEnteredAttempts(attemptsCount));
}
