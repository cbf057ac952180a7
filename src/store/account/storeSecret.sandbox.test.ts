import { beforeEach, expect, test } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { signDigest } from '@/repositories/norvix/storedKeys';
import { allAuthsSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import type { ChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { seeds } from '../../../sandbox/seeds';
import { type AppStore, configureStore } from '../configureStore';
import { loadAccountsByKeysList } from './accountsOfStoredKeys';
import { getAccountsForPbKey, openSecret } from './accountsOfTypedKey';
import {
  addAccountAuthsActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator as selectAccount,
} from './actions';
import { storeSecret } from './storeSecret';

const { phrase, privateKey, publicKey } = seeds.alice;
const pin = '135790';
let store: AppStore;

async function start(network: ChainName) {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
  await appService.initialize();
  const repositories = await initRepositories();
  ({ store } = configureStore(repositories));
  repositories.setStoreToAllRepositories(store);
}

async function logIn(secret: string) {
  const typed = await store.dispatch(openSecret(secret));
  const found = await store.dispatch(getAccountsForPbKey(typed.publicKey));
  const auths = await storeSecret(typed, found, pin);
  store.dispatch(addAccountAuthsActionCreator(auths));
  if (auths[0]) store.dispatch(selectAccount(auths[0]));
}

const rows = () => allAuthsSelector(store.getState()) ?? [];

beforeEach(() => {
  localStorage.clear();
  previewPhone?.configure({ answer: 'yes' });
});

test.each([
  ['norvix', 'tavro'],
  ['norvix', 'ethereum'],
  ['ethereum', 'norvix'],
  ['tavro', 'norvix'],
] as const)(
  'the account of a phrase that was typed on %s is found on %s, where typing it again neither stores nor lists it twice',
  async (first, second) => {
    await start(first);
    await logIn(phrase);
    await start(second);
    await store.dispatch(loadAccountsByKeysList(await keychainAccessService.getAllKeys()));
    expect(rows().map(({ actor }) => actor)).toEqual(['alice']);
    await logIn(phrase);
    expect(await keychainAccessService.getAllKeys()).toEqual([publicKey]);
    await store.dispatch(loadAccountsByKeysList([publicKey], true));
    expect(rows().map(({ actor }) => actor)).toEqual(['alice']);
  },
);

test.each(['tavro', 'ethereum'] as const)(
  'a private key that was typed on %s signs for its Norvix account',
  async (network) => {
    await start(network);
    await logIn(privateKey);
    expect(await signDigest(publicKey, new Uint8Array(32), pin)).toMatch(/^SIG_K1_/);
  },
);

test('on Norvix a phrase and its private key are both kept, and the account can back up the phrase', async () => {
  for (const secrets of [
    [phrase, privateKey],
    [privateKey, phrase],
  ]) {
    localStorage.clear();
    await start('norvix');
    for (const secret of secrets) await logIn(secret);
    const read = (name = '') => keychainAccessService.getItem(name, { pin });
    const names = await keychainAccessService.getAllKeys();
    expect(await Promise.all(names.map(read))).toEqual(secrets);
    expect(await read(rows()[0]?.keys?.[0])).toBe(phrase);
  }
});

test('a phrase and its private key are listed with their own addresses', async () => {
  await start('ethereum');
  await logIn(phrase);
  const [address, onOtherPath] = rows()[0]?.addresses ?? [];
  expect(onOtherPath).toMatch(/^0x/);
  await logIn(privateKey);
  const listed = rows().map(({ addresses }) => addresses);
  expect(listed).toEqual([[address], [address, onOtherPath]]);
});

test('a stored secret that is missing in the list of keys is listed when it is typed again', async () => {
  await start('ethereum');
  await logIn(phrase);
  // The phone has written the item, but not the list.
  localStorage.removeItem('previewVault:norvixsdk.secure_keys:keys');
  await logIn(phrase);
  expect(await keychainAccessService.getAllKeys()).toHaveLength(1);
});

test('the load of accounts succeeds with an empty list if no key opens a wallet on the network', async () => {
  const key = 'PUB_R1_74VGSCeFhnMPyQ8PZhGxm9wUHCZHCAkriZqnwUCCWk5jaVauW3';
  const accounts = JSON.stringify([{ actor: 'alice', permission: 'active', keys: [key] }]);
  for (const item of [EStoreKeys.AuthSequence, EStoreKeys.AuthSequenceTestnet]) {
    await AsyncWrapperStorage.setItem(item, accounts);
  }
  await start('tavro');
  expect(await store.dispatch(loadAccountsByKeysList([key]))).toBe(true);
  expect(rows()).toEqual([]);
});
