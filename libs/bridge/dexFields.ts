import { z } from 'zod';

// Fields in requests to the exchange (DEX) and in its responses. Numbers and booleans of a request may be
// strings, because they are also read from a URL.

export function createLimit(defaultLimit: number, max: number) {
  return z.coerce
    .number()
    .refine((limit) => limit > 0 && limit <= max, `Limit must be between 0 and ${max}`)
    .default(defaultLimit);
}

export function createOffset() {
  return z.coerce.number().default(0);
}

/** Turns a string or a list of strings into a list. An absent or empty string becomes an empty list. */
export const textListParser = z
  .union([z.array(z.string()), z.string()])
  .optional()
  .transform((value) => (Array.isArray(value) ? value : value ? [value] : []));

export const marketIdsParser = z
  .union([z.array(z.coerce.number()), z.coerce.number()])
  .transform((value) => (Array.isArray(value) ? value : [value]))
  .refine((ids) => ids.length > 0, 'Must provide atleast one market ID');

export const booleanFlagParser = z
  .union([z.boolean(), z.enum(['true', 'false'])])
  .transform((flag) => flag === true || flag === 'true');

export const sortDirectionEnum = z.enum(['asc', 'desc']);

/**
 * Creates the schema of a response. Its member `sync` is the number of seconds that the service lags behind
 * the chain.
 */
export function syncedResponse<Fields extends z.ZodRawShape>(fields: Fields) {
  return z.object({ sync: z.number(), ...fields });
}
