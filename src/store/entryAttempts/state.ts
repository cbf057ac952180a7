/** Saved with the store, so that a lock-out outlives the app. */
export interface EntryAttemptsState {
  /** Wrong PINs in a row. */
  attemptsCount?: number;
  /** Milliseconds since the epoch; absent while entry is open. */
  unlockingTime?: number;
}

export const DEFAULT_ENTRY_ATTEMPTS: EntryAttemptsState = {};
