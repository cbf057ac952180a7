import { expect, test } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { EStoreKeys } from '@/types/storeKeys';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { configureStore } from '../configureStore';
import { loadAccountsByKeysList } from './accountsOfStoredKeys';

test('on Ethereum, a lying node cannot replace a saved Norvix key while another node is down', async () => {
  const control = new SandboxControl(new URL(settings.explorerApi).origin);
  await control.reset();
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, 'ethereum');
  await appService.initialize();
  const { store } = configureStore(await initRepositories());
  const { bruno, dana } = seeds;
  const readKey = async () => {
    await store.dispatch(loadAccountsByKeysList([bruno.publicKey, dana.publicKey], true));
    return appService.authUtils.norvixMainnet?.find(({ actor }) => actor === 'dana')?.keys;
  };
  expect(await readKey()).toEqual([dana.publicKey]);

  const row = {
    account_name: 'dana',
    permission_name: 'active',
    authorizing_key: bruno.publicKey,
  };
  const path = '/v1/chain/get_accounts_by_authorizers';
  await control.fault('norvix/node1', { path, body: JSON.stringify({ accounts: [row] }) });
  await control.fault('norvix/node2', { status: 502 });
  await control.fault('norvix/node3', { path, delay: 300 });
  expect(await readKey()).toEqual([dana.publicKey]);
});
