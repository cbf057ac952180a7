import { z } from 'zod';

// Fields of the DEX's requests and answers. A request's numbers and flags may come as texts, since
// they are read from a web address too.

export function createLimit(usual: number, max: number) {
  return z.coerce
    .number()
    .refine((limit) => limit > 0 && limit <= max, `Limit must be between 0 and ${max}`)
    .default(usual);
}

export function createOffset() {
  return z.coerce.number().default(0);
}

/** One text or a list of them, given out as a list; nothing and an empty text are an empty list. */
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

/** An answer that tells how many seconds the service is behind the chain. */
export function answer<Fields extends z.ZodRawShape>(fields: Fields) {
  return z.object({ sync: z.number(), ...fields });
}
