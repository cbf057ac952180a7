/** Returns the record as the query string of a URL, in the order of its members. */
export const objToQueryString = (record: Record<string, string | number | boolean>): string =>
  Object.entries(record)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
    .join('&');
