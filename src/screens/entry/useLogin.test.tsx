/*
 * Tests that `useLogin` ignores overlapping submits and does not navigate after unmounting. Both
 * tests control when the dispatched work ends.
 */
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { configureStore } from '@/store/configureStore';
import type { RepositorySet } from '@/types/repositories';
import { useLogin } from './useLogin';

/** Renders the hook. Its search for accounts ends when the test calls `endSearch`. */
async function renderLogin() {
  await appService.initialize();
  const { store } = configureStore({} as RepositorySet);
  let endSearch = () => {};
  // The promise stays pending until `endSearch` resolves it with one account, enough to pass the
  // hook's check for an empty list.
  const search = new Promise((resolve) => {
    endSearch = () => resolve([{ actor: 'alice' }]);
  });
  // Every dispatch returns this same promise, so the hook already waits at its first one, and no
  // real action runs.
  vi.spyOn(store, 'dispatch').mockReturnValue(search as never);
  const navigate = vi.fn();
  const { result, unmount } = renderHook(() => useLogin({ navigate } as never, () => {}), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <Provider store={store}>{children}</Provider>
    ),
  });
  const submit = () => result.current.tryLogin('a phrase', 'recoveryPhrase');
  return { submit, endSearch, navigate, unmount };
}

test('a second submit is ignored until the first log-in has ended', async () => {
  const { submit, endSearch, navigate } = await renderLogin();
  // `endSearch` comes last, so both submits have started before the first can finish.
  await act(() => Promise.all([submit(), submit(), endSearch()]));
  expect(navigate).toHaveBeenCalledOnce();
  await act(submit);
  expect(navigate).toHaveBeenCalledTimes(2);
});

test('a log-in does not open the wallet after the user has left the screen', async () => {
  const { submit, endSearch, navigate, unmount } = await renderLogin();
  // It is not awaited yet, because the screen must be gone before the search delivers its account.
  const loggingIn = submit();
  unmount();
  endSearch();
  await loggingIn;
  expect(navigate).not.toHaveBeenCalled();
});
