import { legacy_createStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { WebViewHandle } from '@/platform/links/WebView';
import { CachedKeychain } from '@/repositories/keychain/cachedKeychain';
import { appService } from '@/services/appService';
import type { AddressRecord } from '@/services/keys/publicAddresses';
import { PORTFOLIO_ORIGIN } from '@/services/networks/endpoints';
import { setDisabledChains } from '@/store/portfolio/actions';
import { getRootReducer } from '@/store/rootReducer';
import { usePortfolioBridge } from './usePortfolioBridge';
import { useWebViewToken } from './visitToken';

const snapshot = { accounts: [{ id: '1', subAccounts: { ethereum: [{ address: '0x1' }] } }] };
let resolveAddresses: (records: AddressRecord[] | Promise<never>) => void;

beforeEach(async () => {
  await appService.initialize();
  vi.useFakeTimers({ toFake: ['performance'] });
  vi.spyOn(CachedKeychain, 'getAllAddresses').mockImplementation(
    () => new Promise((resolve) => (resolveAddresses = resolve)),
  );
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function openPage() {
  const store = legacy_createStore(getRootReducer());
  const posted: string[] = [];
  const view = { current: { postMessage: (text) => void posted.push(text) } as WebViewHandle };
  const { result } = renderHook(
    () => {
      const token = useWebViewToken();
      return { token, ...usePortfolioBridge(view, token) };
    },
    { wrapper: ({ children }) => <Provider store={store}>{children}</Provider> },
  );
  const { token, handleMessage, refreshAccounts } = result.current;
  const receive = (data: unknown, origin = PORTFOLIO_ORIGIN) =>
    act(() => handleMessage({ data, origin }));
  return {
    store,
    token,
    posted,
    receive,
    refreshAccounts,
    sendReady: () => receive(JSON.stringify({ type: 'READY', token })),
    /** Lets one second pass and returns the types of the messages sent since the last call. */
    newMessageTypes() {
      vi.advanceTimersByTime(1000);
      return posted.splice(0).map((text) => JSON.parse(text).type);
    },
  };
}

const finishLoading = (records: Parameters<typeof resolveAddresses>[0]) =>
  act(async () => resolveAddresses(records));
const DATA_AND_FILTERS = ['INITIALIZE', 'SET_FILTERS'];

test('a page that is ready gets its data once the addresses are loaded, without any secrets', async () => {
  const page = openPage();
  page.sendReady();
  expect(page.newMessageTypes()).toEqual(['SET_FILTERS']);
  await finishLoading([{ nvx: '', evmAddress60: '0x60', phrase: 'secret' } as AddressRecord]);
  expect(page.posted).toEqual([
    `{"type":"INITIALIZE","payload":{"addresses":[{"evm60":"0x60"}],"fiatCurrency":"USD","language":"en","derivationPathType":"tavro"},"token":"${page.token}"}`,
    `{"type":"SET_FILTERS","version":"1.0","token":"${page.token}","payload":{"accounts":[],"chains":[]}}`,
  ]);
});

test('the page gets its data again only after a reload and after a change', async () => {
  const page = openPage();
  await finishLoading([{ nvx: 'one' }]);
  expect(page.newMessageTypes()).toEqual(['SET_FILTERS']);
  page.sendReady();
  page.sendReady(); // The page has been reloaded.
  expect(page.newMessageTypes()).toEqual([...DATA_AND_FILTERS, ...DATA_AND_FILTERS]);

  const refresh = async (nvx: string) => {
    act(() => void page.refreshAccounts());
    await finishLoading([{ nvx }]);
    return page.newMessageTypes();
  };
  expect(await refresh('one')).toEqual([]);
  expect(await refresh('two')).toEqual(DATA_AND_FILTERS);
  act(() => void page.store.dispatch(setDisabledChains(['optimism'])));
  expect(page.posted).toEqual([expect.stringContaining('"chains":["optimism"]')]);
});

test('if the address cache cannot be read, the page gets an empty list', async () => {
  vi.spyOn(debug, 'error').mockImplementation(() => {});
  const page = openPage();
  page.sendReady();
  await finishLoading(Promise.reject(new Error('Locked')));
  expect(page.posted[1]).toContain('"addresses":[]');
});

test('the page gets at most five messages a second', async () => {
  const page = openPage();
  await finishLoading([]);
  page.newMessageTypes();
  for (let count = 0; count < 100; count++) page.sendReady();
  vi.advanceTimersByTime(999);
  page.sendReady();
  expect(page.posted).toHaveLength(5);
  vi.advanceTimersByTime(1);
  page.sendReady();
  expect(page.posted).toHaveLength(5 + DATA_AND_FILTERS.length);
});

test('a snapshot is stored only if it is well-formed and comes from the page that is open', async () => {
  const earlier = openPage();
  const { token, store, receive } = openPage();
  await finishLoading([]);
  const good = { type: 'ACCOUNTS_SNAPSHOT', token, payload: snapshot };
  const messageWith = (changes: object) => JSON.stringify({ ...good, ...changes });
  const messageWithSubAccounts = (subAccounts: unknown) =>
    messageWith({ payload: { accounts: [{ id: '1', subAccounts }] } });
  const bad: Record<string, [data: unknown, origin?: string]> = {
    'no token': [messageWith({ token: undefined })],
    "an earlier visit's token": [messageWith({ token: earlier.token })],
    'another origin': [messageWith({}), `${PORTFOLIO_ORIGIN}0`],
    'not a string': [good],
    'not JSON': ['{'],
    null: ['null'],
    'an unknown type': [messageWith({ type: 'constructor' })],
    "one of the app's own types": [
      messageWith({ type: 'SET_FILTERS', payload: { chains: ['norvix'] } }),
    ],
    'too long': [messageWith({ padding: 'x'.repeat(1_000_000) })],
    'no payload': [messageWith({ payload: undefined })],
    'an account that is null': [messageWith({ payload: { accounts: [null] } })],
    'a chain without a list': [messageWithSubAccounts({ ethereum: '0x1' })],
    'a tag that is not a string': [messageWithSubAccounts({ norvix: [{ address: 'a', tag: {} }] })],
    'a huge tag': [messageWithSubAccounts({ norvix: [{ address: 'a', tag: 'a'.repeat(1000) }] })],
    'too many accounts': [messageWithSubAccounts({ norvix: Array(6000).fill({ address: 'a' }) })],
    'too many chains': [messageWithSubAccounts({ ...Array(100).fill([]) })],
  };
  const before = store.getState().portfolio;
  for (const [name, message] of Object.entries(bad)) {
    receive(...message);
    expect(store.getState().portfolio, name).toBe(before);
  }
  receive(messageWith({}));
  expect(store.getState().portfolio.unifiedAccounts).toEqual(snapshot.accounts);
});
