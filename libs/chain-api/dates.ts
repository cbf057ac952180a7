const DAY_MS = 86_400_000;

export const time = (): Date => new Date();

/** Returns the date that is `days` earlier. */
export const startDate = (date: Date, days: number): Date =>
  new Date(date.getTime() - days * DAY_MS);

/** Returns the date unchanged, since every `Date` is in UTC. */
export const utcTime = (date: Date = time()): Date => date;

export const formatDate = (date: Date): string => date.toISOString();
