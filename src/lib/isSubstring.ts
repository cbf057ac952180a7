/** Returns whether the text contains the query, ignoring case. Every text contains an empty query. */
export const isSubstring = (text: string, query: string): boolean =>
  text.toLowerCase().includes(query.toLowerCase());
