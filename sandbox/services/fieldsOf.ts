/** Returns the fields of a JSON body, and an empty object if the body is none. */
export const fieldsOf = (body: unknown): Record<string, unknown> =>
  typeof body === 'object' && body !== null ? { ...body } : {};
