/** The query of a web address, in the order of the record. */
export const objToQueryString = (record: Record<string, string | number | boolean>): string =>
  Object.entries(record)
    .map((pair) => pair.map(encodeURIComponent).join('='))
    .join('&');
