import dayjs from 'dayjs';

export type Unit = 'day' | 'hour' | 'minute';

// The hour includes the offset of the time zone, which distinguishes the two equal hours at the end
// of summer time.
const dayOf = (date: Date) => date.toDateString();
const hourOf = (date: Date) => `${dayOf(date)} ${date.getHours()} ${date.getTimezoneOffset()}`;
const minuteOf = (date: Date) => `${hourOf(date)} ${date.getMinutes()}`;

/** For each wheel, `row` identifies a row, and `shared` is what all its rows have in common. */
const units = {
  day: { row: dayOf, shared: () => '' },
  hour: { row: hourOf, shared: dayOf },
  minute: { row: minuteOf, shared: hourOf },
};

/**
 * Returns the date that each row of a wheel stands for, in order and within the bounds: the days
 * between them, the hours of the date's day or the minutes of its hour. All dates are in
 * milliseconds since the epoch.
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
