import dayjs from 'dayjs';

export type Unit = 'day' | 'hour' | 'minute';

// With the zone's offset, which tells apart the hour that comes twice when summer time ends.
const dayOf = (date: Date) => date.toDateString();
const hourOf = (date: Date) => `${dayOf(date)} ${date.getHours()} ${date.getTimezoneOffset()}`;
const minuteOf = (date: Date) => `${hourOf(date)} ${date.getMinutes()}`;

/** What tells the rows of a wheel apart, and what they all share. */
const units = {
  day: { row: dayOf, shared: () => '' },
  hour: { row: hourOf, shared: dayOf },
  minute: { row: minuteOf, shared: hourOf },
};

/**
 * What the date becomes at each row of one wheel, in order and within the bounds: the days between
 * them, the hours of its day or the minutes of its hour. All in milliseconds since the epoch.
 */
export function wheelDates(unit: Unit, date: number, earliest: number, latest: number): number[] {
  const { row, shared } = units[unit];
  const walk = (direction: 1 | -1) => {
    const dates: number[] = [];
    for (let steps = direction; ; steps += direction) {
      const moved = dayjs(date).add(steps, unit).toDate();
      const bounded = new Date(Math.min(latest, Math.max(earliest, moved.getTime())));
      if (row(bounded) !== row(moved) || shared(moved) !== shared(new Date(date))) return dates;
      dates.push(bounded.getTime());
    }
  };
  return [...walk(-1).reverse(), date, ...walk(1)];
}
