import dayjs from 'dayjs';

export type Unit = 'day' | 'hour' | 'minute';

const dayOf = (date: Date) => date.toDateString();
// The offset of the time zone distinguishes the two equal hours at the end of summer time.
const hourOf = (date: Date) => `${dayOf(date)} ${date.getHours()} ${date.getTimezoneOffset()}`;
const minuteOf = (date: Date) => `${hourOf(date)} ${date.getMinutes()}`;

/**
 * `rowOf` identifies the row to which a date belongs. A wheel has only rows of the same parent: the
 * hours of one day, or the minutes of one hour.
 */
const units = {
  day: { rowOf: dayOf, parentOf: () => '' },
  hour: { rowOf: hourOf, parentOf: dayOf },
  minute: { rowOf: minuteOf, parentOf: hourOf },
};

/**
 * Returns the date that each row of a wheel stands for, in order and within the bounds: the days
 * between them, the hours of the date's day or the minutes of its hour. All dates are in
 * milliseconds since the epoch.
 */
export function wheelDates(unit: Unit, date: number, earliest: number, latest: number): number[] {
  const { rowOf, parentOf } = units[unit];
  const datesTowards = (direction: 1 | -1) => {
    const dates: number[] = [];
    for (let steps = direction; ; steps += direction) {
      const moved = dayjs(date).add(steps, unit).toDate();
      const bounded = new Date(Math.min(latest, Math.max(earliest, moved.getTime())));
      const isInBounds = rowOf(bounded) === rowOf(moved);
      if (!isInBounds || parentOf(moved) !== parentOf(new Date(date))) return dates;
      dates.push(bounded.getTime());
    }
  };
  return [...datesTowards(-1).reverse(), date, ...datesTowards(1)];
}
