import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { configureStore } from '@/store/configureStore';
import type { RepositorySet } from '@/types/repositories';
import { useLogin } from './useLogin';

/** Opens a log-in whose search for accounts ends when the test calls `find`. */
async function open() {
  await appService.initialize();
  const { store } = configureStore({} as RepositorySet);
  let find = () => {};
  const search = new Promise((resolve) => {
    find = () => resolve([{ actor: 'alice' }]);
  });
  vi.spyOn(store, 'dispatch').mockReturnValue(search as never);
  const navigate = vi.fn();
  const { result, unmount } = renderHook(() => useLogin({ navigate } as never, () => {}), {
    wrapper: ({ children }: { children: ReactNode }) => (
      <Provider store={store}>{children}</Provider>
    ),
  });
  const submit = () => result.current.tryLogin('a phrase', 'recoveryPhrase');
  return { submit, find, navigate, unmount };
}

test('a second submit starts no second log-in, until the first has ended', async () => {
  const { submit, find, navigate } = await open();
  await act(() => Promise.all([submit(), submit(), find()]));
  expect(navigate).toHaveBeenCalledOnce();
  await act(submit);
  expect(navigate).toHaveBeenCalledTimes(2);
});

test('a log-in that the user has left opens nothing', async () => {
  const { submit, find, navigate, unmount } = await open();
  const loggingIn = submit();
  unmount();
  find();
  await loggingIn;
  expect(navigate).not.toHaveBeenCalled();
});
