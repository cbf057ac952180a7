import { NavigationContext } from '@react-navigation/native';
import { legacy_createStore } from '@reduxjs/toolkit';
import { act, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { CachedKeychain } from '@/repositories/keychain/cachedKeychain';
import { appService } from '@/services/appService';
import { getRootReducer } from '@/store/rootReducer';
import { PortfolioWebView } from './PortfolioWebView';

// These mocks need a module graph of their own, which only sandbox tests have. In the graph that unit
// tests share, the screen may already be loaded with the real modules.
vi.mock('@/platform/links/WebView', () => ({ WebView: () => null }));
vi.mock('./AccountsFilterModal', () => ({ AccountsFilterModal: () => null }));
vi.mock('./NetworksFilterModal', () => ({ NetworksFilterModal: () => null }));

test('the addresses are loaded when the screen opens, and again when the user returns to it', async () => {
  await appService.initialize();
  const getAllAddresses = vi.spyOn(CachedKeychain, 'getAllAddresses').mockResolvedValue([]);
  const listeners = new Map<string, () => void>();
  const addListener = (event: string, listener: () => void) => {
    listeners.set(event, listener);
    return () => {};
  };
  await act(async () => {
    render(
      <Provider store={legacy_createStore(getRootReducer())}>
        <NavigationContext value={{ isFocused: () => true, addListener } as never}>
          <PortfolioWebView />
        </NavigationContext>
      </Provider>,
    );
  });
  expect(getAllAddresses).toHaveBeenCalledOnce();

  for (const event of ['blur', 'focus']) await act(async () => listeners.get(event)?.());
  expect(getAllAddresses).toHaveBeenCalledTimes(2);
});
