import { legacy_createStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test } from 'vitest';
import { appService } from '@/services/appService';
import { setDisabledChains } from '@/store/portfolio/actions';
import { getRootReducer } from '@/store/rootReducer';
import { resolveNetwork } from './networkGroups';
import { useNetworkFilters } from './useFilters';

test('disabling a network disables all its chains, but only after the selection has been applied', async () => {
  await appService.initialize();
  const store = legacy_createStore(getRootReducer());
  const stored = () => store.getState().portfolio.filterState.chains;
  const { result: sheet } = renderHook(useNetworkFilters, {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });

  act(() => sheet.current.toggle('tavro-c'));
  act(() => sheet.current.toggle('ethereum'));
  expect(stored()).toEqual([]);
  act(() => sheet.current.apply());
  const applied = stored();
  expect(applied).toEqual(['ethereum', 'tavro-c-194', 'tavro-c-60']);
  act(() => sheet.current.apply());
  expect(stored()).toBe(applied);

  // A selection that has not been applied is dropped when the stored list changes.
  act(() => sheet.current.disableAll());
  act(() => void store.dispatch(setDisabledChains(['tavro-x-nvx', 'unknown'])));
  expect(sheet.current.disabledIds).toEqual(['tavro-x']);
});

test.each([
  ['tavro-p', 'tavro', 'Tavro (P-chain)'],
  ['TAVRO-X-test', 'tavro-test', 'Tavro Testnet (X-chain)'],
  ['tavrol2', 'tavrol2', 'Tavro L2'],
  ['tavro-cx', 'tavro-cx', 'tavro-cx'],
])('the network %s has the icon %s and the name %s', (id, iconKey, displayName) => {
  expect(resolveNetwork(id)).toMatchObject({ iconKey, displayName });
});
