import { trailingDotsRegex } from '@/types/patterns';
import type { Recipient } from '@/types/sendRoutes';
import { exchangesList } from './exchanges';

const SUGGESTIONS = 3;
const SHORTEST_QUERY = 2;

/** The exchanges whose account or name begins with the lower-case query. */
export function getLocalVerifiedSuggestions(query: string): Recipient[] {
  if (query.length < SHORTEST_QUERY) return [];
  return exchangesList
    .filter(({ acc, name }) => [acc, name].some((text) => text.toLowerCase().startsWith(query)))
    .slice(0, SUGGESTIONS)
    .map(({ acc, name, verified, avatar }) => ({ acc, name, verified, avatar }));
}

const sortRecipientsByVerification = (list: Recipient[]): Recipient[] => [
  ...list.filter(({ verified }) => verified).reverse(),
  ...list.filter(({ verified }) => !verified),
];

const mergeByAcc = (first: Recipient[], second: Recipient[]): Recipient[] =>
  [...first, ...second].filter(
    ({ acc }, index, all) => all.findIndex((other) => other.acc === acc) === index,
  );

/**
 * What a search shows: suggestions, the typed name, verified accounts, the others. Anybody can have a
 * verified account whose name looks like the one that is meant.
 */
export function orderSearchResults(search: {
  query: string;
  found: Recipient[];
  suggestions: Recipient[];
  ownAccount?: string;
}): Recipient[] {
  const { query, found, suggestions, ownAccount } = search;
  const name = query.replace(trailingDotsRegex, '');
  // The search knows only accounts with a profile, so the typed name is offered beside them.
  const typed = found.find(({ acc }) => acc === name) ?? { acc: name };
  const results = [typed, ...sortRecipientsByVerification(found)];
  const offered = results.filter(({ acc }) => acc !== '' && acc !== ownAccount);
  return mergeByAcc(suggestions, found.length > 0 ? offered : []);
}
