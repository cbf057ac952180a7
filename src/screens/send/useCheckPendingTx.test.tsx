import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { shownToasts } from '@/services/feedback/toast';
import { configureStore } from '@/store/configureStore';
import type { RepositorySet } from '@/types/repositories';
import { useCheckPendingTx } from './useCheckPendingTx';

test('who has waited for a pending payment is told to look at the history, and not to pay it twice', async () => {
  let isPending = false;
  const transaction = { checkPendingTx: async () => isPending };
  const { store } = configureStore({ family: 'EVM', transaction } as unknown as RepositorySet);
  const screen = screenForTests();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <screen.wrapper>{children}</screen.wrapper>
    </Provider>
  );
  const { result } = renderHook(useCheckPendingTx, { wrapper });
  const warningWhen = async (pending: boolean) => {
    isPending = pending;
    await act(async () => result.current.checkPendingTx());
    return shownToasts.get().map(({ message }) => message.slice(0, 30));
  };
  expect(await warningWhen(false)).toEqual([]);
  expect(await warningWhen(true)).toEqual(['You have a pending transaction']);
  expect(await warningWhen(false)).toEqual(['Your earlier transaction is no']);
});
