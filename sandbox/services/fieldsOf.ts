/** Returns the fields of a JSON body. If the body is not an object, there are none. */
export const fieldsOf = (body: unknown): Record<string, unknown> =>
  typeof body === 'object' && body !== null ? { ...body } : {};
