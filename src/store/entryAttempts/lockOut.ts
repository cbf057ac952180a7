import { getTimeLeft, ONE_MINUTE } from '@/lib/time';
import { monotonicNow } from '@/platform/device/monotonicClock';
import type { EntryAttemptsState } from './state';

/** Wrong PINs in a row that have no consequence. */
export const MAX_AVAILABLE_ATTEMPTS = 5;
/** Minutes. */
const MAX_LOCKOUT_TIME = 43_800;

/** For how long nobody may try after so many wrong PINs in a row, in milliseconds. */
export function getLockoutTimeFromEnteredAttempts(count: number): number {
  if (count <= MAX_AVAILABLE_ATTEMPTS) return 0;
  const minutes = MAX_AVAILABLE_ATTEMPTS ** (count - MAX_AVAILABLE_ATTEMPTS - 1);
  return Math.min(minutes, MAX_LOCKOUT_TIME) * ONE_MINUTE;
}

/** So many wrong PINs, and the keypad closed from now on for some milliseconds. */
export function lockedFor(time: number, attemptsCount?: number): EntryAttemptsState {
  if (time === 0) return { attemptsCount };
  const now = monotonicNow();
  return {
    attemptsCount,
    unlockingTime: Date.now() + time,
    steadyUnlockingTime: now && { ...now, milliseconds: now.milliseconds + time },
  };
}

/**
 * The milliseconds until a PIN may be entered. While the phone stays on, its date has no part in
 * this. After that it has, but it cannot make a lock-out longer than it was.
 */
export function getLockoutTimeLeft(attempts: EntryAttemptsState): number {
  const { attemptsCount = 0, unlockingTime, steadyUnlockingTime: end } = attempts;
  const now = monotonicNow();
  const isSteady = now !== undefined && now.run === end?.run;
  const left = isSteady ? end.milliseconds - now.milliseconds : getTimeLeft(unlockingTime);
  return Math.min(Math.max(0, left), getLockoutTimeFromEnteredAttempts(attemptsCount));
}
