/*
 * Runs the validator screen against a staking repository whose answers change from call to call,
 * and moves a fake clock to see when the screen asks again. The node ID of the first validator in
 * the store tells which answer arrived last.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { configureStore } from '@/store/configureStore';
import { tavroValidatorsSelector } from '@/store/selectors/staking';
import { selectNetwork } from '@/store/selectors/testState';
import type { RepositorySet } from '@/types/repositories';
import type { DelegateScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { SelectTavroValidator } from './SelectTavroValidator';

// Fake timers and the silenced debug.error are global, so they would otherwise leak into later
// tests.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('validators that failed to load are loaded again after 15 seconds, and refreshed while shown', async () => {
  vi.useFakeTimers();
  vi.spyOn(debug, 'error').mockReturnValue();
  selectNetwork('tavro-test');
  const listOf = (nodeID: string) => [{ nodeID, endTime: '0', stakeAmount: '0' }];
  // The first request fails, the next two give a and b, and any further one gives c. Each node ID
  // therefore identifies the request it came from.
  const staking = {
    getCurrentValidators: vi
      .fn()
      .mockRejectedValueOnce(new Error('down'))
      .mockResolvedValueOnce(listOf('NodeID-a'))
      .mockResolvedValueOnce(listOf('NodeID-b'))
      .mockResolvedValue(listOf('NodeID-c')),
    getMinStake: async () => ({ minValidatorStake: '1', minDelegatorStake: '1' }),
    getCurrentSupply: async () => '1',
  };
  const { store } = configureStore({ family: 'TAVRO', staking } as unknown as RepositorySet);
  // Advancing inside act also lets the promises settle and React render before the store is read.
  const validatorAfter = async (milliseconds: number) => {
    await act(() => vi.advanceTimersByTimeAsync(milliseconds));
    return tavroValidatorsSelector(store.getState())?.[0]?.nodeID;
  };
  const { wrapper, blur } = screenForTests();
  render(
    <Provider store={store}>
      <NavigationRouteContext value={{ key: '', name: EScreens.SelectTavroValidator }}>
        <SelectTavroValidator {...({} as DelegateScreenProps)} />
      </NavigationRouteContext>
    </Provider>,
    { wrapper },
  );

  // One millisecond before the interval ends, just the failed first request has been made. The
  // next step completes the 15,000 milliseconds.
  expect(await validatorAfter(14_999)).toBeUndefined();
  // getByText throws if the text is missing, so this line is a check by itself.
  screen.getByText(/Network error/);
  expect(await validatorAfter(1)).toBe('NodeID-a');
  expect(screen.queryByText(/Network error/)).toBeNull();
  expect(await validatorAfter(15_000)).toBe('NodeID-b');
  blur();
  expect(await validatorAfter(15_000)).toBe('NodeID-b');
});
