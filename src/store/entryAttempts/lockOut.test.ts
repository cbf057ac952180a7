import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ONE_DAY, ONE_HOUR, ONE_MINUTE } from '@/lib/time';
import { createLockout, getLockoutTimeFromEnteredAttempts, getLockoutTimeLeft } from './lockOut';
import type { EntryAttemptsState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('each wrong PIN after the fifth costs five times as much, up to a month', () => {
  const minutes = [1, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 1000].map(
    (count) => getLockoutTimeFromEnteredAttempts(count) / ONE_MINUTE,
  );
  expect(minutes).toEqual([0, 0, 1, 5, 25, 125, 625, 3125, 15_625, 43_800, 43_800, 43_800]);
});

const setDate = (change: number) => vi.setSystemTime(Date.now() + change);

/** Returns the state as it is after the phone was switched off and on. */
const restarted = (attempts: EntryAttemptsState): EntryAttemptsState => ({
  ...attempts,
  steadyUnlockingTime: attempts.steadyUnlockingTime && {
    ...attempts.steadyUnlockingTime,
    run: 'before',
  },
});

test('the date of the phone does not end a lock-out, nor make it longer', () => {
  const locked = createLockout(625 * ONE_MINUTE, 10);
  vi.advanceTimersByTime(25 * ONE_MINUTE);
  expect(getLockoutTimeLeft(locked)).toBe(10 * ONE_HOUR);
  setDate(ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(10 * ONE_HOUR);
  setDate(-400 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(10 * ONE_HOUR);
  vi.advanceTimersByTime(10 * ONE_HOUR);
  expect(getLockoutTimeLeft(locked)).toBe(0);
});

test('time passes while the phone is off; a date that was set back costs one lock-out at most', () => {
  const locked = restarted(createLockout(43_800 * ONE_MINUTE, 13));
  setDate(20 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(43_800 * ONE_MINUTE - 20 * ONE_DAY);
  setDate(-400 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(43_800 * ONE_MINUTE);
  setDate(800 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(0);
});
