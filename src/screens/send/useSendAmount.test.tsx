import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import { selectNetwork } from '@/store/selectors/testState';
import { setAccountAssetsActionCreator } from '@/store/tokens/actions';
import type { RepositorySet } from '@/types/repositories';
import { useSendAmount } from './useSendAmount';

afterEach(() => vi.useRealTimers());

test('the user cannot continue while the fee of the amount is loading', async () => {
  vi.useFakeTimers();
  selectNetwork('ethereum');
  let respond = () => {};
  const getFeeData = () =>
    new Promise((resolve) => {
      respond = () => resolve({ gasPrice: 10n ** 9n });
    });
  const transaction = { getFeeData, checkPendingTx: async () => false };
  const tokens = { fetchAllTokens: async () => [] };
  const repositories = { family: 'EVM', transaction, tokens } as unknown as RepositorySet;
  const { store } = configureStore(repositories);
  store.dispatch(setActiveAssetActionCreator({ symbol: 'ETH' }));
  const ether = { symbol: 'ETH', amount: `5${'0'.repeat(18)}`, decimals: 18 };
  store.dispatch(setAccountAssetsActionCreator([ether]));
  const screen = screenForTests();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <screen.wrapper>{children}</screen.wrapper>
    </Provider>
  );
  const params = { chain: 'Ethereum', recipient: { acc: '0x1' } };
  const { result, unmount } = renderHook(() => useSendAmount(params), { wrapper });
  const canProceed = async () => {
    await act(() => vi.advanceTimersByTimeAsync(300));
    return result.current.canProceed;
  };

  for (const amount of ['1', '1.5']) {
    act(() => result.current.enterAmount(amount));
    expect(await canProceed()).toBe(false);
    respond();
    expect(await canProceed()).toBe(true);
  }
  unmount();
});
