import { useRef, useState } from 'react';
import { getFailureText } from '@/lib/errors';
import { cleanInput } from '@/lib/visibleText';
import { isSystemAccount } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { isFalseExchange } from '@/services/recipients/exchanges';
import {
  getLocalVerifiedSuggestions,
  orderSearchResults,
} from '@/services/recipients/searchResults';
import { useDispatch, useSelector } from '@/store/hooks';
import { retrieveRecipientData, searchAccountsByQuery } from '@/store/recipients/operations';
import { translate } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { Recipient } from '@/types/sendRoutes';
import { SEARCH_QUERY_DEBOUNCE, useDebounce } from '../useDebounce';
import { useEvent } from '../useEvent';
import { useIsMounted } from '../useIsMounted';

interface Search {
  recipients: Recipient[];
  isRecipientsFetching: boolean;
  /** Says in the user's language why the typed account cannot be chosen. */
  searchError?: string;
}

const emptySearch: Search = { recipients: [], isRecipientsFetching: false };

/**
 * Matches what an account name can begin with. The chain cannot search for other characters.
 */
const accountNameStart = /^[a-z1-5.]{1,12}$/;

/**
 * Searches Norvix accounts while the user types. With `withLocalSuggestions`, it also finds
 * exchanges.
 */
export function useFetchRecipients(withLocalSuggestions = false) {
  const dispatch = useDispatch();
  const ownAccount = useSelector((state) => currentAuthSelector(state)?.actor);
  const [search, setSearch] = useState(emptySearch);
  const latestRequest = useRef(0);
  const isMounted = useIsMounted();

  /** Starts a request. The returned function tells whether it is still the latest one. */
  function begin(): () => boolean {
    const request = ++latestRequest.current;
    setSearch(({ recipients }) => ({ recipients, isRecipientsFetching: true }));
    return () => request === latestRequest.current && isMounted();
  }

  async function find(query: string): Promise<Omit<Search, 'isRecipientsFetching'>> {
    // Phones turn typed dots into an ellipsis, which no account name contains.
    const name = query.replaceAll('…', '.');
    const suggestions = withLocalSuggestions ? getLocalVerifiedSuggestions(query) : [];
    const canBeName = accountNameStart.test(name);
    const found = canBeName ? await dispatch(searchAccountsByQuery(name)) : [];
    const recipients = orderSearchResults({ query: name, found, suggestions, ownAccount });
    if (name === ownAccount) {
      return { recipients, searchError: translate('errors.cantSendToYourself') };
    }
    if (isFalseExchange(name) && recipients.length > 0) return { recipients };
    if (isSystemAccount(name) || isFalseExchange(name)) {
      const chain = NORVIX_CHAIN_NAME;
      return { recipients, searchError: translate('send.invalidAddress', { chain }) };
    }
    if (recipients.some(({ acc }) => acc === name)) return { recipients };
    // No profile begins with this name, but an account without a profile may have it.
    try {
      return { recipients: [...recipients, await dispatch(retrieveRecipientData(name))] };
    } catch (error) {
      return recipients.length > 0
        ? { recipients }
        : { recipients, searchError: getFailureText(error) };
    }
  }

  const findAfterPause = useDebounce(async (query: string) => {
    if (query === '') return;
    const isLatest = begin();
    const result = await find(query);
    if (isLatest()) setSearch({ ...result, isRecipientsFetching: false });
  }, SEARCH_QUERY_DEBOUNCE);

  const fetchRecipients = useEvent((text: string) => {
    // The wallet shows usernames with an "@", so people type it.
    const query = cleanInput(text).replace(/^@/, '').toLowerCase();
    // The rows disappear at once. Later, others would take their places under the finger of somebody who is
    // about to press one.
    begin();
    if (query === '') setSearch(emptySearch);
    findAfterPause(query);
  });

  /**
   * Passes on the recipient whose row was pressed. A recipient without `verified` is the name as it was
   * typed: whether that account exists may not be known yet, so it is looked up on the chain first.
   */
  const chooseRecipient = useEvent(
    async (recipient: Recipient, onRecipient: (recipient: Recipient) => void) => {
      if (recipient.verified !== undefined) return onRecipient(recipient);
      const isLatest = begin();
      const finish = (searchError?: string) =>
        setSearch(({ recipients }) => ({ recipients, isRecipientsFetching: false, searchError }));
      try {
        const known = await dispatch(retrieveRecipientData(recipient.acc));
        if (!isLatest()) return;
        finish();
        onRecipient(known);
      } catch (error) {
        if (isLatest()) finish(getFailureText(error));
      }
    },
  );

  return { ...search, fetchRecipients, chooseRecipient };
}
