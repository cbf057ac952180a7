const DAY = 86_400_000;

export const time = (): Date => new Date();

/** So many days before a date. */
export const startDate = (date: Date, days: number): Date => new Date(date.getTime() - days * DAY);

/** A date in UTC; every `Date` is one. */
export const utcTime = (date: Date = time()): Date => date;

export const formatDate = (date: Date): string => date.toISOString();
