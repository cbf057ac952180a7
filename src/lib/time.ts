import dayjs from 'dayjs';
import { translate } from '@/translations/translate';

// These constants are in milliseconds, except for `ONE_WEEK`, which is in days.
export const ONE_SECOND = 1000;
export const ONE_MINUTE = 60 * ONE_SECOND;
export const ONE_HOUR = 60 * ONE_MINUTE;
export const ONE_DAY = 24 * ONE_HOUR;
export const ONE_WEEK_MS = 7 * ONE_DAY;
export const ONE_MONTH_MS = 31 * ONE_DAY;
export const ONE_YEAR_MS = 365 * ONE_DAY;
export const ONE_WEEK = 7;

// Patterns for `format`: for rows of lists, for pages of details, and for rows that also need the time.
export const LIST_DATE = 'MM/D/YYYY';
export const DETAIL_DATE = 'MMM D, YYYY hh:mm A';
export const DATE_AND_TIME = 'MM/D/YYYY HH:mm';

/** Milliseconds since the epoch, an ISO string with its time zone, or a date object. */
type Instant = number | string | Date | DateTime;

/** An instant, which is formatted in the device's time zone. */
export class DateTime {
  private readonly value: number;

  constructor(instant: Instant) {
    this.value = new Date(instant.valueOf()).getTime();
  }

  valueOf(): number {
    return this.value;
  }

  toDate(): Date {
    return new Date(this.value);
  }

  /** Returns the milliseconds since the other instant, or with `unit` the whole days of 24 hours. */
  diff(other: Instant, unit?: 'day'): number {
    const difference = this.value - new DateTime(other).value;
    return unit === 'day' ? Math.trunc(difference / ONE_DAY) : difference;
  }

  /** Formats the instant, without a pattern as an ISO string. An invalid instant gives an empty string. */
  format(pattern?: string): string {
    return Number.isNaN(this.value) ? '' : dayjs(this.value).format(pattern);
  }

  /** Formats the time between this instant and now in its largest unit, without "ago" or "in". */
  fromNow(_withoutSuffix: true): string {
    const span = Math.abs(this.diff(Date.now()));
    if (span >= ONE_DAY) return translate('time.day', { count: Math.round(span / ONE_DAY) });
    if (span >= ONE_HOUR) return translate('time.hour', { count: Math.round(span / ONE_HOUR) });
    return translate('time.minute', { count: Math.max(1, Math.round(span / ONE_MINUTE)) });
  }
}

export const time = (instant: Instant = Date.now()): DateTime => new DateTime(instant);

export const unixTime = (seconds: number): DateTime => time(seconds * ONE_SECOND);

export const endDate = (start: Instant, days: number): DateTime =>
  time(time(start).valueOf() + days * ONE_DAY);

/**
 * Marks a timestamp as UTC unless it names a time zone. Otherwise it would be read as local time. A date without a time is
 * UTC anyway, and phones cannot read it with a "Z".
 */
export const ensureUTCSuffix = (timestamp: string): string =>
  /(^[\d-]+|Z|[+-]\d\d:?\d\d)$/i.test(timestamp) ? timestamp : `${timestamp}Z`;

export const utcTimestampToDate = (timestamp: string): Date => new Date(ensureUTCSuffix(timestamp));

/** Formats a duration in at most two units, such as "21 days 5 hours". The smaller one is rounded. */
export function getParsedDurationStr(start: Instant, end: Instant): string {
  const exact = Math.max(0, time(end).diff(start));
  const step = exact >= ONE_DAY ? ONE_HOUR : ONE_MINUTE;
  const span = Math.round(exact / step) * step;
  const days = Math.floor(span / ONE_DAY);
  const hours = Math.floor((span % ONE_DAY) / ONE_HOUR);
  const minutes = Math.floor((span % ONE_HOUR) / ONE_MINUTE);
  return [
    days > 0 && translate('time.day', { count: days }),
    hours > 0 && translate('time.hour', { count: hours }),
    (minutes > 0 || span === 0) && translate('time.minute', { count: minutes }),
  ]
    .filter(Boolean)
    .join(' ');
}

const twoDigits = (count: number) => String(count).padStart(2, '0');

function clockParts(seconds: number) {
  const whole = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  return {
    hours: Math.floor(whole / 3600),
    minutes: Math.floor(whole / 60) % 60,
    seconds: whole % 60,
  };
}

/** Formats a duration as video players do: 1:05, or 1:02:03 from an hour on. */
export function secondsToHms(seconds: number): string {
  const clock = clockParts(seconds);
  return clock.hours > 0
    ? `${clock.hours}:${twoDigits(clock.minutes)}:${twoDigits(clock.seconds)}`
    : `${clock.minutes}:${twoDigits(clock.seconds)}`;
}

/** Returns the milliseconds until the instant, or 0 if there is none or it has passed. */
export const getTimeLeft = (unlockingTime?: number | null): number =>
  Math.max(0, (unlockingTime ?? 0) - Date.now());

/** Returns the time left until the instant as hours, minutes and seconds with two digits each. */
export function getHMSFormatTimeLeft(instant: Instant) {
  const { hours, minutes, seconds } = clockParts(
    Math.ceil(time(instant).diff(Date.now()) / ONE_SECOND),
  );
  return { hours: twoDigits(hours), minutes: twoDigits(minutes), seconds: twoDigits(seconds) };
}
