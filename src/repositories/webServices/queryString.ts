/** Returns the query string of a URL, in the order of the record's members. */
export const objToQueryString = (record: Record<string, string | number | boolean>): string =>
  Object.entries(record)
    .map((pair) => pair.map(encodeURIComponent).join('='))
    .join('&');
