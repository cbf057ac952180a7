import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import {
  endDate,
  ensureUTCSuffix,
  getHMSFormatTimeLeft,
  getParsedDurationStr,
  getTimeLeft,
  ONE_DAY,
  ONE_HOUR,
  ONE_MINUTE,
  secondsToHms,
  time,
  unixTime,
  utcTimestampToDate,
} from './time';

const now = Date.UTC(2026, 2, 5, 14, 7, 9);

beforeEach(() => {
  vi.useFakeTimers({ now, toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

describe('an instant', () => {
  test('is formatted in the time zone of the device', () => {
    vi.stubEnv('TZ', 'America/New_York');
    expect(time(now).format('MM/D/YYYY HH:mm')).toBe('03/5/2026 09:07');
    expect(time(now).format('MMM D, YYYY hh:mm A')).toBe('Mar 5, 2026 09:07 AM');
    expect(time().format()).toBe('2026-03-05T09:07:09-05:00');
    expect(time(time().format()).valueOf()).toBe(now);
    expect(time('no date').format('MM/D/YYYY')).toBe('');
  });

  test('counts whole days of 24 hours to another instant, even when the clocks change', () => {
    vi.stubEnv('TZ', 'America/New_York');
    const start = Date.UTC(2026, 9, 30);
    const days = (span: number) => time(start + span).diff(time(start), 'day');
    expect([days(7 * ONE_DAY), days(7 * ONE_DAY - 1), days(-ONE_DAY)]).toEqual([7, 6, -1]);
    expect(time(start).diff(start + 5)).toBe(-5);
    expect(endDate(unixTime(start / 1000), 7).valueOf()).toBe(start + 7 * ONE_DAY);
  });

  test('from a chain is read as UTC if it names no time zone', () => {
    vi.stubEnv('TZ', 'Asia/Tokyo');
    expect(utcTimestampToDate('2026-03-05T14:07:09.000').getTime()).toBe(now);
    for (const text of ['2026-03-05T14:07:09Z', '2026-03-05T15:07:09+01:00']) {
      expect(ensureUTCSuffix(text)).toBe(text);
      expect(utcTimestampToDate(text).getTime()).toBe(now);
    }
    // Phones cannot read a date without a time if it ends in "Z".
    expect(ensureUTCSuffix('2026-03-05')).toBe('2026-03-05');
    expect(utcTimestampToDate('2026-03-05').getTime()).toBe(Date.UTC(2026, 2, 5));
  });
});

test.each([
  [21 * ONE_DAY, '21 days'],
  [21 * ONE_DAY - 10 * ONE_MINUTE, '21 days'],
  [14 * ONE_DAY + 5 * ONE_HOUR, '14 days 5 hours'],
  [ONE_DAY + ONE_HOUR, '1 day 1 hour'],
  [ONE_DAY - 1, '1 day'],
  [ONE_HOUR + 30 * ONE_MINUTE, '1 hour 30 minutes'],
  [0, '0 minutes'],
  [-ONE_DAY, '0 minutes'],
])('a span of %d ms is %s', (span, expected) => {
  expect(getParsedDurationStr(time().format(), time(now + span))).toBe(expected);
});

test('formats how long ago an instant was', () => {
  const ages = [5000, 90 * ONE_MINUTE, 3 * ONE_DAY];
  expect(ages.map((age) => time(now - age).fromNow(true))).toEqual([
    '1 minute',
    '2 hours',
    '3 days',
  ]);
});

test('formats durations and countdowns', () => {
  expect([0, 7, 65, 3723, Number.NaN].map(secondsToHms)).toEqual([
    '0:00',
    '0:07',
    '1:05',
    '1:02:03',
    '0:00',
  ]);
  expect(Object.values(getHMSFormatTimeLeft(time(now + 3_723_000).format())).join(':')).toBe(
    '01:02:03',
  );
  expect(Object.values(getHMSFormatTimeLeft(time(now - 1))).join(':')).toBe('00:00:00');
  expect([getTimeLeft(now + ONE_MINUTE), getTimeLeft(now - 1), getTimeLeft()]).toEqual([
    ONE_MINUTE,
    0,
    0,
  ]);
});
