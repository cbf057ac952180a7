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

/** The search knows only accounts with a profile, so the typed name is offered beside them. */
function addManualRecipientIfNeeded(found: Recipient[], query: string): Recipient[] {
  const acc = query.replace(trailingDotsRegex, '');
  const isMissing = found.length > 0 && found[0]?.acc !== query && acc !== '';
  return isMissing ? [{ acc }, ...found] : found;
}

const sortRecipientsByVerification = (list: Recipient[]): Recipient[] => [
  ...list.filter(({ verified }) => verified).reverse(),
  ...list.filter(({ verified }) => !verified),
];

const mergeByAcc = (first: Recipient[], second: Recipient[]): Recipient[] =>
  [...first, ...second].filter(
    ({ acc }, index, all) => all.findIndex((other) => other.acc === acc) === index,
  );

/** What a search shows: suggestions, verified accounts, the typed name, the others. */
export function orderSearchResults(search: {
  query: string;
  found: Recipient[];
  suggestions: Recipient[];
  ownAccount?: string;
}): Recipient[] {
  const others = addManualRecipientIfNeeded(search.found, search.query).filter(
    ({ acc }) => acc !== search.ownAccount,
  );
  return mergeByAcc(search.suggestions, sortRecipientsByVerification(others));
}
