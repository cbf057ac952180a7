/*
 * Runs `useFetchRecipients` on a real store over a fake chain, from the typed text to the listed
 * accounts and the error. One hook serves all the searches in turn, so the results of one are
 * still there when the next begins.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { configureStore } from '@/store/configureStore';
import type { RepositorySet } from '@/types/repositories';
import { useFetchRecipients } from './useFetchRecipients';

test('an account without a profile is found beside an exchange with a similar name', async () => {
  const account = {
    // The chain's list goes on in the alphabet, since no profile begins with "gated".
    searchAccounts: async () => [{ acc: 'kurt', verified: true }],
    getAccountInfo: async () => undefined,
    // 'gate', 'gateio' and 'coinbase' exist on the chain too, so they are missing from the results
    // because of the check of names and not because a lookup failed.
    accountExists: async (name: string) => ['gate', 'gated', 'gateio', 'coinbase'].includes(name),
  };
  const { store } = configureStore({ family: 'NORVIX', account } as unknown as RepositorySet);
  const { result } = renderHook(() => useFetchRecipients(true), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  const search = async (text: string, expected: { accounts: string[]; error?: string }) => {
    act(() => result.current.fetchRecipients(text));
    // A row could be replaced by another account just before it is pressed.
    expect(result.current.isRecipientsFetching).toBe(true);
    // Waits out the typing pause and the requests. `toEqual` treats an undefined `error` like a
    // missing one.
    await waitFor(() => {
      const { recipients, searchError: error } = result.current;
      expect({ accounts: recipients.map(({ acc }) => acc), error }).toEqual(expected);
    });
  };
  await search('Gated', { accounts: ['gatedeposit', 'gated'] });
  await search('Gate', { accounts: ['gatedeposit'] });
  // The lookup of 'gat' fails, but its error is left out because there is a suggestion. 'gato' has
  // none, so its error is shown.
  await search('gat', { accounts: ['gatedeposit'] });
  await search('gato', { accounts: [], error: 'Account with name gato is not found' });
  await search('gateio', { accounts: ['gatedeposit'] });
  await search('coinbase', { accounts: [], error: 'This is not a valid Norvix address' });
  await search('norvix.wrap', { accounts: [], error: 'This is not a valid Norvix address' });
});
