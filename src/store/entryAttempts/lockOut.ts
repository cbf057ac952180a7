import { getTimeLeft, ONE_MINUTE } from '@/lib/time';
import { monotonicNow } from '@/platform/device/monotonicClock';
import type { EntryAttemptsState } from './state';

/** This many wrong PINs in a row have no consequence. */
export const MAX_AVAILABLE_ATTEMPTS = 5;
/** A month, in minutes. */
const MAX_LOCKOUT_TIME = 43_800;

/** Returns how long the keypad is locked after `count` wrong PINs in a row, in milliseconds. */
export function getLockoutTimeFromEnteredAttempts(count: number): number {
  if (count <= MAX_AVAILABLE_ATTEMPTS) return 0;
  const minutes = MAX_AVAILABLE_ATTEMPTS ** (count - MAX_AVAILABLE_ATTEMPTS - 1);
  return Math.min(minutes, MAX_LOCKOUT_TIME) * ONE_MINUTE;
}

/**
 * Returns a state in which the keypad is locked from this moment on; 0 milliseconds lock nothing.
 */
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
 * Returns the milliseconds until a PIN may be entered. While the phone stays on, its date has no
 * influence. After a restart only the date is left to go by, but it can never make a lock-out
 * longer than it was.
 */
export function getLockoutTimeLeft(attempts: EntryAttemptsState): number {
  const { attemptsCount = 0, unlockingTime, steadyUnlockingTime: end } = attempts;
  const now = monotonicNow();
  const isSteady = now !== undefined && now.run === end?.run;
  const left = isSteady ? end.milliseconds - now.milliseconds : getTimeLeft(unlockingTime);
  return Math.min(Math.max(0, left), getLockoutTimeFromEnteredAttempts(attemptsCount));
}
