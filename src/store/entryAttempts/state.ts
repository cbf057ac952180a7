import type { MonotonicInstant } from '@/platform/device/monotonicClock';

/** Saved with the store, so that a lock-out outlives the app. */
export interface EntryAttemptsState {
  /** Wrong PINs in a row. */
  attemptsCount?: number;
  /** Milliseconds since the epoch; absent while entry is open. */
  unlockingTime?: number;
  /** The same instant, where setting the phone's date does not reach it. */
  steadyUnlockingTime?: MonotonicInstant;
}

export const DEFAULT_ENTRY_ATTEMPTS: EntryAttemptsState = {};
