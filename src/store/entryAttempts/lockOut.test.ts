import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ONE_DAY, ONE_HOUR, ONE_MINUTE } from '@/lib/time';
import { createLockout, getLockoutTimeFromEnteredAttempts, getLockoutTimeLeft } from './lockOut';
import type { EntryAttemptsState } from './state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('from the sixth wrong PIN on, the keypad is locked for a minute, then five times as long each time, up to a month', () => {
  const minutes = [1, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 1000].map(
    (count) => getLockoutTimeFromEnteredAttempts(count) / ONE_MINUTE,
  );
  expect(minutes).toEqual([0, 0, 1, 5, 25, 125, 625, 3125, 15_625, 43_800, 43_800, 43_800]);
});

const changeDate = (milliseconds: number) => vi.setSystemTime(Date.now() + milliseconds);

/** Returns the state as it is after the phone was switched off and on. */
const restarted = (attempts: EntryAttemptsState): EntryAttemptsState => ({
  ...attempts,
  steadyUnlockingTime: attempts.steadyUnlockingTime && {
    ...attempts.steadyUnlockingTime,
    run: 'before',
  },
});

test('changes of the date neither end a lockout nor make it longer', () => {
  const locked = createLockout(625 * ONE_MINUTE, 10);
  vi.advanceTimersByTime(25 * ONE_MINUTE);
  expect(getLockoutTimeLeft(locked)).toBe(10 * ONE_HOUR);
  changeDate(ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(10 * ONE_HOUR);
  changeDate(-400 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(10 * ONE_HOUR);
  vi.advanceTimersByTime(10 * ONE_HOUR);
  expect(getLockoutTimeLeft(locked)).toBe(0);
});

test('a lockout goes on while the phone is off, and setting back the date at most restarts it', () => {
  const locked = restarted(createLockout(43_800 * ONE_MINUTE, 13));
  changeDate(20 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(43_800 * ONE_MINUTE - 20 * ONE_DAY);
  changeDate(-400 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(43_800 * ONE_MINUTE);
  changeDate(800 * ONE_DAY);
  expect(getLockoutTimeLeft(locked)).toBe(0);
});
