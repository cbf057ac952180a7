import { PublicKey } from '@libs/chain-api/antelope';
import { p256 } from '@noble/curves/nist.js';
import { bytesToHex, concatBytes, utf8ToBytes } from '@noble/hashes/utils.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import {
  currentAuthChainInfoSelector,
  currentAuthSelector,
} from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { connectSignInKit, webWalletLink } from '@/services/web/webWalletLink';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { configureStore } from '../configureStore';
import { logout } from './logout';
import { updateAccount } from './updateAccount';
import { login, reconnectSession, setAccountAndLoadData } from './webLogin';

// The target has to be set before the first module of the app is loaded.
vi.hoisted(() => {
  if (globalThis.walletPage) globalThis.walletPage.target = 'web';
});

// The optional arguments of `updateAccount`
const selectKey = true;
const onlyIfExists = true;

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const rpid = 'wallet.example';
const eth = 'a1'.repeat(20);
const point = p256.getPublicKey(new Uint8Array(32).fill(7));
const compressed = concatBytes(point, Uint8Array.of(1, rpid.length), utf8ToBytes(rpid));
const laptopKey = String(PublicKey.from({ type: 'WA', compressed }));

const executeAsNora = (contract: string, action: string, data: object) =>
  control.run('norvix.execute', 'norvix', contract, action, data, 'nora');
const addCredential = (key_name: string, kind: string, value: string, user_presence: number) =>
  executeAsNora('webauthn', 'createcred', {
    account: 'nora',
    key_name,
    credential_id: 'aa',
    key: { key: [kind, value], user_presence, rpid },
  });

async function start() {
  await appService.initialize();
  return configureStore(await initRepositories()).store;
}

beforeEach(async () => {
  await control.reset();
  await addCredential('Laptop', 'ecc_public_key', bytesToHex(point), 1);
  await addCredential('Browser', 'eth_public_key', eth, 0);
  const keys = [{ key: laptopKey, weight: 1 }];
  const auth = { threshold: 1, keys, accounts: [], waits: [] };
  await executeAsNora('eosio', 'updateauth', {
    account: 'nora',
    permission: 'active',
    parent: 'owner',
    auth,
  });
});

test('an account is loaded with all keys that can sign for it, without duplicates', async () => {
  const store = await start();
  await store.dispatch(updateAccount({ actor: 'nora' }));
  const { currentAuth, allAuths, chain } = store.getState().account;
  expect(currentAuth?.waKeys).toEqual([
    expect.objectContaining({
      fullKey: laptopKey,
      key_name: 'Laptop',
      isEcc: true,
      isAccountPerm: true,
    }),
    expect.objectContaining({ fullKey: `0x${eth}`, key_name: 'Browser', isEth: true }),
  ]);
  expect([currentAuth?.permission, chain?.account_name]).toEqual(['active', 'nora']);
  expect([currentAuth?.selectedWaKey, allAuths]).toEqual([undefined, undefined]);
});

test('a single node cannot replace the id by which the browser finds a passkey', async () => {
  const key = { key: ['ecc_public_key', bytesToHex(point)], user_presence: 1, rpid };
  const body = JSON.stringify({ rows: [{ key_name: 'Laptop', credential_id: 'bb', key }] });
  await control.fault('norvix/node1', { path: '/v1/chain/get_table_rows', body });
  const store = await start();
  await store.dispatch(updateAccount({ actor: 'nora' }, selectKey));
  expect(store.getState().account.currentAuth?.selectedWaKey).toMatchObject({
    fullKey: laptopKey,
    credential_id: 'aa',
  });
});

test('a passkey keeps its id if the user has refused to publish it', async () => {
  const store = await start();
  await store.dispatch(updateAccount({ actor: 'nora' }, selectKey));
  const passkey = store.getState().account.currentAuth?.selectedWaKey;
  const body = JSON.stringify({ rows: [] });
  await control.fault('norvix/node*', { path: '/v1/chain/get_table_rows', body });
  await store.dispatch(updateAccount({ actor: 'nora', selectedWaKey: passkey }, selectKey));
  expect(store.getState().account.currentAuth?.selectedWaKey).toEqual(passkey);
});

test('a selected key stays selected, and an account without a profile does not replace the current one', async () => {
  const store = await start();
  const selected = () => store.getState().account.currentAuth?.selectedWaKey?.fullKey;
  await store.dispatch(updateAccount({ actor: 'nora' }));
  const wanted = store.getState().account.currentAuth?.waKeys?.[1];
  await store.dispatch(updateAccount({ actor: 'nora', selectedWaKey: wanted }, selectKey));
  expect(selected()).toBe(`0x${eth}`);
  await store.dispatch(updateAccount({ actor: 'nora' }, selectKey));
  expect(selected()).toBe(`0x${eth}`);
  expect(store.getState().account.allAuths).toHaveLength(1);

  await store.dispatch(updateAccount({ actor: 'nobody' }, selectKey, onlyIfExists));
  expect(store.getState().account.currentAuth?.actor).toBe('nora');
});

test('a user who has logged out in the meantime stays logged out', async () => {
  const store = await start();
  await store.dispatch(updateAccount({ actor: 'nora' }, selectKey));
  const update = store.dispatch(updateAccount({ actor: 'nora' }, selectKey));
  await store.dispatch(logout());
  await update;
  expect(store.getState().account.currentAuth).toBeUndefined();
});

test('if an account cannot be loaded, the user is logged out and the typed keys are forgotten', async () => {
  const store = await start();
  await store.dispatch(updateAccount({ actor: 'nora' }, selectKey));
  await keychainAccessService.setItem(seeds.alice.publicKey, seeds.alice.privateKey);
  await control.fault('norvix/node*', { status: 500 });
  await expect(store.dispatch(setAccountAndLoadData({ actor: 'nora' }))).rejects.toThrow();
  expect(store.getState().account.currentAuth).toBeUndefined();
  expect(await keychainAccessService.getAllKeys()).toEqual([]);
});

test('with a sign-in kit the user logs in through another wallet, which is connected again after a reload', async () => {
  const session = { auth: { actor: 'nora', permission: 'owner' }, link: { walletType: 'anchor' } };
  const connect = vi.fn().mockResolvedValue({ session });
  connectSignInKit(connect);
  const { dispatch, getState } = await start();
  await dispatch(login());
  expect(currentAuthSelector(getState())).toMatchObject({ ...session.auth, walletType: 'anchor' });
  expect(currentAuthChainInfoSelector(getState())).toMatchObject({ account_name: 'nora' });

  // Like a reload, this forgets the connection.
  await webWalletLink.logout();
  session.auth.permission = 'active';
  await dispatch(reconnectSession('Nora', false));
  expect(connect.mock.lastCall?.[0]).toMatchObject({
    linkOptions: { restoreSession: true },
    selectorOptions: { walletType: 'anchor' },
  });
  expect(currentAuthSelector(getState())?.permission).toBe('active');
});
