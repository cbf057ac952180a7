/*
 * Runs `loginOrSelectAccount` against the sandbox chain, with real repositories and a fake
 * navigation object. `start` resets the sandbox before it builds a new store, and its `logIn`
 * follows the order of a real log-in: save the phrase, find the accounts of its key, then enter.
 * The tests read the result from the account list and the current account in the store.
 */
import { expect, test, vi } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { allAuthsSelector, currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { type Seed, seeds } from '../../../sandbox/seeds';
import { configureStore } from '../configureStore';
import { getAccountsForPbKey } from './accountsOfTypedKey';
import { loginOrSelectAccount } from './loginOrSelectAccount';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

async function start() {
  await control.reset();
  await appService.initialize();
  const { store } = configureStore(await initRepositories());
  // `isExpected` stands for the question whether the user is still waiting for this log-in. It
  // says yes unless a test passes its own answer.
  const logIn = async ({ publicKey, phrase }: Seed, isExpected = () => true) => {
    await keychainAccessService.setItem(publicKey, phrase, { pin: '739165' });
    const found = await store.dispatch(getAccountsForPbKey(publicKey));
    const screen = { dispatch: vi.fn() };
    await store.dispatch(loginOrSelectAccount(phrase, found, screen, () => {}, isExpected));
  };
  return { store, logIn };
}

test('if the user has replaced the key of several accounts, the typed new one signs for all of them', async () => {
  const { store, logIn } = await start();
  const keysOfAccounts = () => allAuthsSelector(store.getState())?.map(({ keys }) => keys);
  const { carol, stranger } = seeds;
  // This puts the accounts into the list with their old key, so that the second log-in meets
  // accounts that are already known.
  await logIn(carol);

  const keys = [{ key: stranger.publicKey, weight: 1 }];
  const auth = { threshold: 1, keys, accounts: [], waits: [] };
  for (const account of carol.norvix) {
    for (const [permission, parent] of Object.entries({ active: 'owner', owner: '' })) {
      const change = { account, permission, parent, auth };
      await control.run('norvix.execute', 'norvix', 'eosio', 'updateauth', change, account);
    }
  }
  await logIn(stranger);
  // `loginOrSelectAccount` does not await `reloadAccounts`, so the new keys may reach the list
  // after the log-in has ended. All three entries must then have the typed key and no other.
  await vi.waitFor(() => expect(keysOfAccounts()).toEqual(Array(3).fill([stranger.publicKey])));
});

test('a log-in that the user has left only adds its account to the list', async () => {
  const { store, logIn } = await start();
  await logIn(seeds.bruno);
  // With this answer the operation returns right after it has added the account, before
  // `initWallet` and `enterAccount`, so bruno stays open.
  await logIn(seeds.nora, () => false);
  expect(currentAuthSelector(store.getState())?.actor).toBe('bruno');
  expect(allAuthsSelector(store.getState())?.map(({ actor }) => actor)).toContain('nora');
});
