import { renderHook, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { allAuthsSelector, currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { shownToasts } from '@/services/feedback/toast';
import * as sessionUpdates from '@/services/walletConnect/sessionUpdates';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { settings } from '@/settings/settings';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator as signIn } from '@/store/account/actions';
import type { AppStore } from '@/store/configureStore';
import { saveEntryAttempts } from '@/store/entryAttempts/savedAttempts';
import type { AuthRecord } from '@/types/accounts';
import { EStoreKeys } from '@/types/storeKeys';
import { SandboxControl } from '../../sandbox/control';
import { evmAddresses } from '../../sandbox/evm/addresses';
import { seeds } from '../../sandbox/seeds';
import { useInitApp } from './useInitApp';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const alice: AuthRecord = { actor: 'alice', permission: 'active', keys: [seeds.alice.publicKey] };
const tina: AuthRecord = { actor: 'tina', permission: 'active', keys: [seeds.tina.publicKey] };

beforeEach(async () => {
  await control.reset();
  const keys = [alice, tina].flatMap((auth) => auth.keys ?? []);
  vi.spyOn(keychainAccessService, 'getAllKeys').mockResolvedValue(keys);
});

/** These apps are stopped, because they would save their state into the next test's storage. */
const openedApps: { current: ReturnType<typeof useInitApp> }[] = [];
afterEach(() => Promise.all(openedApps.splice(0).map(({ current }) => current.persistor?.stop())));

function openApp() {
  const { result } = renderHook(useInitApp);
  openedApps.push(result);
  return {
    app: () => result.current,
    waitForStore: (previousStore?: AppStore): Promise<AppStore> =>
      waitFor(
        () => {
          const { store } = result.current;
          if (!store || store === previousStore) throw new Error('The app has not started');
          return store;
        },
        { timeout: 10_000 },
      ),
  };
}

const actorOf = (store: AppStore) => currentAuthSelector(store.getState())?.actor;
const attemptsOf = (store: AppStore) => store.getState().entryAttempts.attemptsCount;

test('after a switch of the network the user is signed in to the same account, and wrong PINs still count', async () => {
  localStorage.setItem(EStoreKeys.AuthSequenceTestnet, JSON.stringify([tina, alice]));
  await saveEntryAttempts({ attemptsCount: 3 });
  const { app, waitForStore } = openApp();
  const main = await waitForStore();
  main.dispatch(signIn(alice));

  const { switchChain } = app();
  await Promise.all([
    switchChain('norvix-test', main.dispatch, 'alice'),
    // The user presses a second time during the switch.
    switchChain('norvix', main.dispatch, 'alice'),
  ]);
  const other = await waitForStore(main);
  expect(appService.wallet.chainName).toBe('norvix-test');
  expect(actorOf(other)).toBe('alice');
  expect(attemptsOf(other)).toBe(3);

  await app().switchChain('norvix', other.dispatch, 'alice');
  expect(actorOf(await waitForStore(other))).toBe('alice');
});

test('Ethereum lists the wallet of each stored key, even if the key has no account on the Norvix network', async () => {
  const { app, waitForStore } = openApp();
  const main = await waitForStore();
  main.dispatch(signIn(alice));
  await app().switchChain('ethereum', main.dispatch, 'alice');
  const wallets = allAuthsSelector((await waitForStore(main)).getState());
  expect(wallets?.map(({ keys }) => keys)).toEqual([alice.keys, tina.keys]);
});

test('after a switch to the Norvix network an account has the key that has replaced its own', async () => {
  const { app, waitForStore } = openApp();
  const main = await waitForStore();
  main.dispatch(signIn(alice));
  const keys = [{ key: seeds.tina.publicKey, weight: 1 }];
  const auth = { threshold: 1, keys, accounts: [], waits: [] };
  for (const [permission, parent] of Object.entries({ active: 'owner', owner: '' })) {
    const change = { account: 'alice', permission, parent, auth };
    await control.run('norvix.execute', 'norvix', 'eosio', 'updateauth', change, 'alice');
  }
  await app().switchChain('ethereum', main.dispatch, 'alice');
  const ethereum = await waitForStore(main);
  await app().switchChain('norvix', ethereum.dispatch, 'alice');
  const { getState } = await waitForStore(ethereum);
  await waitFor(() => expect(currentAuthSelector(getState())?.keys).toEqual(tina.keys));
});

test('if the app is closed during a switch, the next start does not use the account of the old network', async () => {
  localStorage.setItem(EStoreKeys.AuthSequenceTestnet, JSON.stringify([tina]));
  const { app, waitForStore } = openApp();
  const main = await waitForStore();
  main.dispatch(signIn(alice));
  await app().persistor?.flush();

  const snapshots: Record<string, string>[] = [];
  const write = AsyncWrapperStorage.setItem;
  const watched = vi.spyOn(AsyncWrapperStorage, 'setItem').mockImplementation(async (...item) => {
    await write(...item);
    snapshots.push({ ...localStorage });
  });
  await app().switchChain('norvix-test', main.dispatch, 'alice');
  watched.mockRestore();
  expect(actorOf(await waitForStore(main))).toBe('tina');
  await app().persistor?.stop();

  const actors = new Set<string | undefined>();
  for (const snapshot of snapshots) {
    localStorage.clear();
    for (const [name, text] of Object.entries(snapshot)) localStorage.setItem(name, text);
    const next = openApp();
    actors.add(actorOf(await next.waitForStore()));
    await next.app().persistor?.stop();
  }
  expect([...actors]).toEqual([undefined, 'tina']);
});

test('a failed switch of the network leaves the wallet as it was', async () => {
  const { app, waitForStore } = openApp();
  const store = await waitForStore();
  store.dispatch(signIn(alice));
  vi.spyOn(appService, 'initialize').mockRejectedValueOnce(new Error('The storage is full'));
  await app().switchChain('norvix-test', store.dispatch, 'alice');
  expect(shownToasts.get().at(-1)?.message).toBe('The storage is full');
  expect(app().store).toBe(store);
  expect(appService.wallet.chainName).toBe('norvix');
  expect(localStorage.getItem(EStoreKeys.ChainNameKey)).toBe('norvix');
});

test('a switch of the network that cannot be saved is reported', async () => {
  const { app, waitForStore } = openApp();
  const store = await waitForStore();
  const full = vi
    .spyOn(AsyncWrapperStorage, 'setItem')
    .mockRejectedValue(new Error('No space left'));
  await app().switchChain('norvix-test', store.dispatch);
  full.mockRestore();
  expect(shownToasts.get().at(-1)?.message).toBe('No space left');
  expect(appService.wallet.chainName).toBe('norvix');
});

test('a log-out resets the count of wrong PINs, but a switch of the network on the start screen does not', async () => {
  await saveEntryAttempts({ attemptsCount: 5 });
  const { app, waitForStore } = openApp();
  const first = await waitForStore();
  // The start screen calls the same function as a log-out, but there nobody is signed in.
  await app().resetAppStateWithNewChain('norvix-test', first.dispatch);
  const second = await waitForStore(first);
  expect(attemptsOf(second)).toBe(5);

  second.dispatch(signIn(tina));
  await app().resetAppStateWithNewChain('norvix-test', second.dispatch);
  const third = await waitForStore(second);
  expect(attemptsOf(third)).toBeUndefined();
  expect(actorOf(third)).toBeUndefined();
});

test('a log-out works and is final even if the storage is full', async () => {
  const { app, waitForStore } = openApp();
  const first = await waitForStore();
  first.dispatch(signIn(alice));
  await app().persistor?.flush();
  const full = vi.spyOn(AsyncWrapperStorage, 'setItem').mockRejectedValue(new Error('full'));
  await app().resetAppStateWithNewChain('norvix', first.dispatch);
  expect(actorOf(await waitForStore(first))).toBeUndefined();
  full.mockRestore();
});

test('an account is signed out at the start if the phone does not have its key', async () => {
  const before = openApp();
  (await before.waitForStore()).dispatch(signIn({ ...alice, keys: [seeds.bruno.publicKey] }));
  await before.app().persistor?.flush();
  await before.app().persistor?.stop();
  expect(actorOf(await openApp().waitForStore())).toBeUndefined();
});

test('after a switch to Ethereum the tokens are loaded, and connected sites receive the address instead of the account name', async () => {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, 'norvix');
  localStorage.setItem(EStoreKeys.AuthSequence, JSON.stringify([alice]));
  const updateSites = vi.spyOn(sessionUpdates, 'updateWCActiveSessionsAccount');
  vi.spyOn(web3wallet, 'initialize').mockResolvedValue();
  vi.spyOn(keychainAccessService, 'getItemWithCallback').mockImplementation(async (_, onItem) => {
    await onItem(seeds.alice.privateKey);
  });
  const { app, waitForStore } = openApp();
  const main = await waitForStore();
  main.dispatch(signIn(alice));
  await app().switchChain('ethereum', main.dispatch, 'alice');
  const store = await waitForStore(main);
  await store.dispatch((_dispatch, _getState, { repositories }) =>
    repositories.postInitialize(() => {}, alice.keys),
  );
  await waitFor(() => expect(updateSites.mock.calls).toEqual([['1', evmAddresses.alice]]));
  await waitFor(() => expect(store.getState().tokens.hasAssets).toBe(true), { timeout: 15_000 });
});
