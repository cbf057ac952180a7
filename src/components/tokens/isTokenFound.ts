import { isSubstring } from '@/lib/isSubstring';

/** Returns whether a search for `query` finds the token. */
export const isTokenFound = (
  { name = '', symbol }: { name?: string; symbol: string },
  query: string,
): boolean => isSubstring(name, query) || isSubstring(symbol, query);
