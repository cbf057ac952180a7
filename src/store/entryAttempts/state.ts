import type { MonotonicInstant } from '@/platform/device/monotonicClock';

/** Saved with the store, so that a lockout continues after a restart of the app. */
export interface EntryAttemptsState {
  /** The number of wrong PINs in a row. */
  attemptsCount?: number;
  /** When the keypad opens again, in milliseconds since the epoch. Absent while it is open. */
  unlockingTime?: number;
  /** The same instant on a clock that does not depend on the phone's date. */
  steadyUnlockingTime?: MonotonicInstant;
}

export const DEFAULT_ENTRY_ATTEMPTS: EntryAttemptsState = {};
