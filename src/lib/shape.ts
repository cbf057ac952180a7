// These checks of saved data run before the first screen, which must not wait for zod to load.

export type Shape = (value: unknown) => boolean;

export const string: Shape = (value) => typeof value === 'string';
export const number: Shape = (value) => Number.isFinite(value);
export const boolean: Shape = (value) => typeof value === 'boolean';

export const matching =
  (pattern: RegExp): Shape =>
  (value) =>
    typeof value === 'string' && pattern.test(value);

export const optional =
  (shape: Shape): Shape =>
  (value) =>
    value === undefined || shape(value);

/** Accepts null as well, which services send for an unknown value. */
export const nullish =
  (shape: Shape): Shape =>
  (value) =>
    value === undefined || value === null || shape(value);

export const listOf =
  (entry: Shape): Shape =>
  (value) =>
    Array.isArray(value) && value.every(entry);

/** Returns whether a value is an object and not a list. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

export const recordOf =
  (entry: Shape): Shape =>
  (value) =>
    isRecord(value) && Object.values(value).every(entry);

/** Checks the named members; any others may have any value. */
export const object =
  (members: Record<string, Shape>): Shape =>
  (value) =>
    isRecord(value) && Object.entries(members).every(([name, fits]) => fits(value[name]));

/** Checks an object in which each member may be absent. */
export const partial = (members: Record<string, Shape>): Shape =>
  object(Object.fromEntries(Object.entries(members).map(([name, fits]) => [name, optional(fits)])));
