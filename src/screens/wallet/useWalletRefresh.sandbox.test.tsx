/*
 * Runs the start of the wallet and its background update against the sandbox, with a real store.
 * It shows that `update` makes up for a start that loaded nothing, and that it replaces values
 * that have changed since. Each fault has to be set before the load that it is meant for, and the
 * first one lifted before the update.
 */
import { renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { hasOtherKeySelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { setAccountCurrentAuthActionCreator as selectAccount } from '@/store/account/actions';
import { configureStore } from '@/store/configureStore';
import { initState } from '@/store/initState';
import { SandboxControl } from '../../../sandbox/control';
import { useWalletRefresh } from './useWalletRefresh';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

test('an update loads the bridge and the keys of the account, if the network was away at the start', async () => {
  vi.spyOn(debug, 'error').mockImplementation(() => {});
  await appService.initialize();
  const { store } = configureStore(await initRepositories());
  store.dispatch(selectAccount({ actor: 'dana', permission: 'active' }));
  // Set only after the repositories are ready, so that it hits the loading of the state.
  // `initState` must still resolve, or the test would end there.
  await control.fault('*', { status: 503 });
  await initState(store, true);
  await control.fault('*', null);

  // Both hooks below get the same store, so the second update starts from what the first has
  // loaded.
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>{children}</Provider>
  );
  await renderHook(useWalletRefresh, { wrapper }).result.current.update();
  expect(store.getState().enabledCoins).not.toEqual([]);
  // Without the chain's data the selector finds no permissions and returns false, so true proves
  // that the update has loaded them.
  expect(hasOtherKeySelector(store.getState())).toBe(true);

  // Otherwise an amount that is typed in Bitcoin would be converted at the rate of the last start.
  await control.run('prices.setRate', 'BTC', 0.5);
  // Otherwise a coin that the bridge has closed since would keep its deposit address.
  const closed = { coin: 'USDC', allowBridge: false, wallets: [] };
  await control.fault('sites/swap/mainnet-coins.json', {
    status: 200,
    body: JSON.stringify([closed]),
  });
  await renderHook(useWalletRefresh, { wrapper }).result.current.update();
  expect(store.getState().settings.allCurrencies.BTC).toBe(0.5);
  expect(store.getState().enabledCoins).toMatchObject([closed]);
});
