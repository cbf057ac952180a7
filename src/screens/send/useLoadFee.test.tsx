import { BN } from '@libs/tavro-client/bn';
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, test, vi } from 'vitest';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { configureStore } from '@/store/configureStore';
import { selectNetwork } from '@/store/selectors/testState';
import type { RepositorySet } from '@/types/repositories';
import { useLoadFee } from './useLoadFee';

afterEach(() => vi.useRealTimers());

test('only the response to the newest request counts, and only while its asset is active', async () => {
  vi.useFakeTimers();
  selectNetwork('ethereum');
  const responses: ((gasPrice: bigint) => void)[] = [];
  const getFeeData = () =>
    new Promise((resolve) => responses.push((gasPrice) => resolve({ gasPrice })));
  const repositories = { family: 'EVM', transaction: { getFeeData } } as unknown as RepositorySet;
  const { store } = configureStore(repositories);
  const choose = (symbol: string) =>
    act(() => store.dispatch(setActiveAssetActionCreator({ symbol })));
  const wrapper = (props: { children: ReactNode }) => <Provider store={store} {...props} />;
  const params = { chain: 'Ethereum', recipient: { acc: '0x1' } };
  const { result, unmount } = renderHook(() => useLoadFee(params), { wrapper });
  const onFeeLoaded = vi.fn();
  const LOAD_FEE_DEBOUNCE = 300;
  const ask = async (wait = LOAD_FEE_DEBOUNCE) => {
    act(() => result.current.loadFee({ sendingValue: new BN(1), onFeeLoaded }));
    await act(() => vi.advanceTimersByTimeAsync(wait));
  };
  const respond = (index: number, gasPrice: bigint) =>
    act(async () => responses[index]?.(gasPrice));

  choose('ETH');
  await ask(100); // too short for a request: the next call replaces this one
  expect(result.current.isFeeLoading).toBe(true);
  await ask();
  await ask();
  expect(responses).toHaveLength(2);
  await respond(1, 10n ** 9n);
  await respond(0, 7n);
  expect(result.current.feeData?.totalFee.toFixed()).toBe('0.000021');

  await ask();
  choose('USDC');
  expect(result.current.feeData).toBeUndefined();
  await respond(2, 7n);
  expect(result.current.feeData).toBeUndefined();
  expect(onFeeLoaded).toHaveBeenCalledTimes(1);
  unmount();
});
