import { beforeEach, expect, test } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { signDigest } from '@/repositories/norvix/storedKeys';
import { allAuthsSelector } from '@/services/accounts/accountSelectors';
import { walletAddressOf } from '@/services/accounts/walletAddress';
import { appService } from '@/services/appService';
import { convertTavroPhraseToEVMPvtKey } from '@/services/keys/conversions';
import type { ChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { seeds } from '../../../sandbox/seeds';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { configureStore } from '../configureStore';
import { loadAccountsByKeysList } from './accountsOfStoredKeys';
import { getAccountsForPbKey, openSecret } from './accountsOfTypedKey';
import { addAccountAuthsActionCreator } from './actions';
import stored from './savedByEarlierVersion.json';
import { storeSecret } from './storeSecret';
import { getWalletAddress } from './walletSessions';

// The phone's storage as an earlier version has left it, which named a secret after the network of its log-in:
// alice's phrase was typed on Norvix, bruno's on Ethereum, and on Tavro a phrase and its own C-Chain key.
const pin = '135790';
const tara = tavroSeeds.tara.secret;
const secrets = [seeds.alice.phrase, seeds.bruno.phrase, tara, convertTavroPhraseToEVMPvtKey(tara)];

beforeEach(() => {
  localStorage.clear();
  previewPhone?.configure({ answer: 'yes' });
  for (const [name, item] of Object.entries(stored)) localStorage.setItem(name, item);
});

async function start(network: ChainName) {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
  await appService.initialize();
  const repositories = await initRepositories();
  const { store, persistor } = configureStore(repositories);
  repositories.setStoreToAllRepositories(store);
  await persistor.persist();
  return { store, repositories };
}

/** Opens each row of the account picker, and returns what a backup of it contains. */
async function backUpAllRows(network: ChainName) {
  const { store, repositories } = await start(network);
  const force = true;
  await store.dispatch(loadAccountsByKeysList(await keychainAccessService.getAllKeys(), force));
  const backups: (string | undefined)[] = [];
  for (const row of allAuthsSelector(store.getState()) ?? []) {
    const user = await repositories.initWalletWithSelectedUser({ user: row, pin });
    if (network !== 'norvix') expect(walletAddressOf(row)).toBe(store.dispatch(getWalletAddress()));
    backups.push(await keychainAccessService.getItem(user.keys?.[0] ?? '', { pin }));
  }
  return backups;
}

const asTyped = (backups: (string | undefined)[]) =>
  // Tavro has its own format of private keys.
  backups.map((secret) => (secret?.startsWith('PrivateKey-') ? secrets[3] : secret)).sort();

test('all secrets of an earlier version are listed, open and can be backed up, and its wrong PINs count', async () => {
  expect((await start('tavro')).store.getState().entryAttempts.attemptsCount).toBe(2);
  expect(asTyped(await backUpAllRows('tavro'))).toEqual([...secrets].sort());
  expect(asTyped(await backUpAllRows('ethereum'))).toEqual([...secrets].sort());
  // Bruno's Norvix account is found, too, now that his phrase has been unlocked.
  expect(await backUpAllRows('norvix')).toEqual([seeds.alice.phrase, seeds.bruno.phrase]);
});

test('a secret of an earlier version that is typed again on any network is not stored or listed twice', async () => {
  for (const network of ['norvix', 'tavro', 'ethereum'] as const) {
    const { store } = await start(network);
    for (const secret of secrets) {
      const typed = await store.dispatch(openSecret(secret));
      const found = await store.dispatch(getAccountsForPbKey(typed.publicKey));
      const auths = await storeSecret(typed, found, pin);
      store.dispatch(addAccountAuthsActionCreator(auths));
    }
  }
  expect(await keychainAccessService.getAllKeys()).toHaveLength(secrets.length);
  expect(await backUpAllRows('ethereum')).toHaveLength(secrets.length);

  expect(asTyped(await backUpAllRows('norvix'))).toEqual([...secrets].slice(0, 2).sort());
  const bruno = appService.authUtils.authSequence.find(({ actor }) => actor === 'bruno');
  const signature = signDigest(seeds.bruno.publicKey, new Uint8Array(32), pin, bruno?.keys?.[0]);
  expect(await signature).toMatch(/^SIG_K1_/);
});
