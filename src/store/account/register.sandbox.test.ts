import { beforeAll, expect, test } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { type AppStore, configureStore } from '../configureStore';
import { findNameOwner } from './register';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
let store: AppStore;

beforeAll(async () => {
  await appService.initialize();
  store = configureStore(await initRepositories()).store;
});

test('a new account is not the own one if the service can still transfer its money', async () => {
  const own = seeds.stranger.publicKey;
  const authority = (key: string, waits: object[] = []) => {
    const keys = [{ key, weight: 1 }];
    return { threshold: 1, keys, accounts: [], waits };
  };
  const execute = (action: string, by: string, data: object) =>
    control.run('norvix.execute', 'norvix', 'eosio', action, data, by);
  const findOwner = (chainAccount: string) => {
    const keys = { ownerPublicKey: own, activePublicKey: own };
    return store.dispatch(findNameOwner({ email: '', name: '', chainAccount, ...keys }));
  };
  const create = (name: string, active = authority(own)) =>
    execute('newaccount', 'norvix', { creator: 'norvix', name, owner: authority(own), active });
  await create('honest');
  await create('watched');
  await create('delayed', authority(own, [{ wait_sec: 60, weight: 1 }]));
  const kept = { account: 'watched', permission: 'kept', parent: 'active' };
  await execute('updateauth', 'watched', { ...kept, auth: authority(seeds.bruno.publicKey) });
  const link = { account: 'watched', code: 'eosio.token', type: 'transfer', requirement: 'kept' };
  await execute('linkauth', 'watched', link);

  expect(await findOwner('honest')).toBe('self');
  expect(await findOwner('watched')).toBe('other');
  expect(await findOwner('delayed')).toBe('other');
});
