/** Whether the query occurs in the text, in capitals or not. An empty query occurs in every text. */
export const isSubstring = (text: string, query: string): boolean =>
  text.toLowerCase().includes(query.toLowerCase());
