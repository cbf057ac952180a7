import { beforeAll, expect, test } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { type AppStore, configureStore } from '../configureStore';
import { findNameOwner } from './register';

const { origin } = new URL(settings.explorerApi);
const control = new SandboxControl(origin);
let store: AppStore;
const own = seeds.stranger.publicKey;
const authority = (key: string, waits: object[] = []) => {
  const keys = [{ key, weight: 1 }];
  return { threshold: 1, keys, accounts: [], waits };
};
const execute = (action: string, by: string, data: object) =>
  control.run('norvix.execute', 'norvix', 'eosio', action, data, by);
const create = (name: string, active = authority(own)) =>
  execute('newaccount', 'norvix', { creator: 'norvix', name, owner: authority(own), active });
const findOwner = (chainAccount: string) => {
  const keys = { ownerPublicKey: own, activePublicKey: own };
  return store.dispatch(findNameOwner({ email: '', name: '', chainAccount, ...keys }));
};

beforeAll(async () => {
  await appService.initialize();
  store = configureStore(await initRepositories()).store;
});

test('a new account is not the own one if the service can still transfer its money', async () => {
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

test('a single node cannot report that a new account belongs to somebody else', async () => {
  await create('newcomer');
  const permissions = ['owner', 'active'].map((perm_name) => ({
    perm_name,
    parent: '',
    required_auth: authority(seeds.bruno.publicKey),
  }));
  const body = JSON.stringify({ account_name: 'newcomer', permissions });
  const path = '/v1/chain/get_account';
  // Nodes of other versions report some members that the wallet does not need, or omit them.
  const request = { method: 'POST', body: JSON.stringify({ account_name: 'newcomer' }) };
  const response = await fetch(`${origin}/norvix/node2${path}`, request);
  const older = (await response.text()).replaceAll(',"linked_actions":[]', '');
  await control.fault('norvix/node1', { path, body });
  await control.fault('norvix/node2', { path, body: older, delay: 100 });
  await control.fault('norvix/node3', { path, delay: 100 });
  expect(await findOwner('newcomer')).toBe('self');
  // Nor can it delay the account, since the warning about other people's keys would come too late.
  await control.fault('norvix/node1', { path, hang: true });
  const start = Date.now();
  expect(await findOwner('newcomer')).toBe('self');
  expect(Date.now() - start).toBeLessThan(4000);
  await control.fault('norvix/*', null);
});
