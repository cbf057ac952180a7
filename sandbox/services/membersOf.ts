/** The members of a JSON body; none if it is no record. */
export const membersOf = (body: unknown): Record<string, unknown> =>
  typeof body === 'object' && body !== null ? { ...body } : {};
