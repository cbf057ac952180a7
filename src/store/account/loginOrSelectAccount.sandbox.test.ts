import { expect, test, vi } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { allAuthsSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { type Seed, seeds } from '../../../sandbox/seeds';
import { configureStore } from '../configureStore';
import { getAccountsForPbKey } from './accountsOfTypedKey';
import { loginOrSelectAccount } from './loginOrSelectAccount';

test('if the user has replaced the key of several accounts, the typed new one signs for all of them', async () => {
  const control = new SandboxControl(new URL(settings.explorerApi).origin);
  await control.reset();
  await appService.initialize();
  const { store } = configureStore(await initRepositories());
  const logIn = async ({ publicKey, phrase }: Seed) => {
    await keychainAccessService.setItem(publicKey, phrase, { pin: '739165' });
    const found = await store.dispatch(getAccountsForPbKey(publicKey));
    await store.dispatch(loginOrSelectAccount(phrase, found, { dispatch: vi.fn() }, () => {}));
  };
  const keysOfAccounts = () => allAuthsSelector(store.getState())?.map(({ keys }) => keys);
  const { carol, stranger } = seeds;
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
  await vi.waitFor(() => expect(keysOfAccounts()).toEqual(Array(3).fill([stranger.publicKey])));
});
