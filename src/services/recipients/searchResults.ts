import { trailingDotsRegex } from '@/types/patterns';
import type { Recipient } from '@/types/sendRoutes';
import { isSystemAccount } from '../accounts/accountNames';
import { exchangesList, isFalseExchange } from './exchanges';

const MAX_SUGGESTIONS = 3;
const MIN_QUERY_LENGTH = 2;

/** Returns exchanges whose account or name begins with the query, which must be in lower case. */
export function getLocalVerifiedSuggestions(query: string): Recipient[] {
  if (query.length < MIN_QUERY_LENGTH) return [];
  return exchangesList
    .filter(({ acc, name, searchName }) =>
      [acc, name, searchName].some((text) => text.toLowerCase().startsWith(query)),
    )
    .slice(0, MAX_SUGGESTIONS)
    .map(({ acc, name, verified, avatar }) => ({ acc, name, verified, avatar }));
}

/** Puts verified accounts first, with the last found at the top. */
const sortRecipientsByVerification = (list: Recipient[]): Recipient[] => [
  ...list.filter(({ verified }) => verified).reverse(),
  ...list.filter(({ verified }) => !verified),
];

const mergeByAcc = (first: Recipient[], second: Recipient[]): Recipient[] =>
  [...first, ...second].filter(
    ({ acc }, index, all) => all.findIndex((other) => other.acc === acc) === index,
  );

/**
 * Orders the results of a search: suggestions, the typed name, verified accounts, the others. The
 * typed name comes before verified accounts, since anybody can verify an account with a similar
 * name. If no account begins with the typed name, only the suggestions are returned.
 */
export function orderSearchResults(search: {
  query: string;
  found: Recipient[];
  suggestions: Recipient[];
  ownAccount?: string;
}): Recipient[] {
  const { query, found, suggestions, ownAccount } = search;
  const name = query.replace(trailingDotsRegex, '');
  // The chain also returns the accounts that follow in the alphabet.
  const matches = found.filter(({ acc }) => acc.startsWith(name));
  // The search finds only accounts with a profile, which the typed account may lack.
  const typed = matches.find(({ acc }) => acc === name) ?? { acc: name };
  const results = [typed, ...sortRecipientsByVerification(matches)];
  const offered = results.filter(
    ({ acc }) =>
      acc !== '' && acc !== ownAccount && !isSystemAccount(acc) && !isFalseExchange(acc, name),
  );
  return mergeByAcc(suggestions, matches.length > 0 ? offered : []);
}
