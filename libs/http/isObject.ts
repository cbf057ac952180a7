/** Returns whether a value has members. Unlike `isRecord` in `@/lib/shape`, this includes lists. */
export const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
