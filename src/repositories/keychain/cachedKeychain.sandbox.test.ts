import { HDNodeWallet } from 'ethers';
import { beforeEach, expect, test, vi } from 'vitest';
import { openSecureStore } from '@/platform/vault/secureStore';
import { convertNorvixToEVMPvtKey, convertNorvixToTavroPvtKey } from '@/services/keys/conversions';
import { evmAddresses } from '../../../sandbox/evm/addresses';
import { seeds } from '../../../sandbox/seeds';
import { CachedKeychain } from './cachedKeychain';
import { keychainAccessService as keys } from './keychainAccessService';

// Nothing here calls the sandbox. The file is a `.sandbox` test because it changes the target, and only these
// tests have a module graph of their own.
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  target: 'ios',
}));

const { alice, bruno } = seeds;
const cache = openSecureStore({ service: 'norvix.address_cache' });
const at = (path: string) => HDNodeWallet.fromPhrase(alice.phrase, '', path);
const ofAlice = {
  nvx: alice.publicKey,
  evmAddress60: at("m/44'/60'/0'/0/0").address,
  evmAddress194: evmAddresses.alice,
  xpubNvx: at("m/44'/194'/0'").neuter().extendedKey,
  xpubAvax: at("m/44'/381931'/0'").neuter().extendedKey,
};

beforeEach(async () => {
  previewPhone?.configure({ hasScreenLock: true, answer: 'yes' });
  for (const name of await cache.getAllKeys()) await cache.removeItem(name);
});

test('a wallet has one record, even if its secret is stored in several formats', async () => {
  await keys.setItem(`${evmAddresses.alice}#2`, alice.privateKey);
  await keys.setItem(alice.publicKey, alice.phrase);
  await keys.setItem(evmAddresses.alice, convertNorvixToEVMPvtKey(alice.privateKey));
  await keys.setItem(evmAddresses.bruno, convertNorvixToTavroPvtKey(bruno.privateKey));
  await keys.setItem('PUB_R1_public', 'PVT_R1_private');
  // The addresses can be read without Face ID.
  previewPhone?.configure({ answer: 'cancel' });
  expect(await CachedKeychain.getAllAddresses()).toEqual([
    ofAlice,
    { nvx: bruno.publicKey, evmAddress60: evmAddresses.bruno },
    { nvx: 'PUB_R1_public' },
  ]);
});

test('a damaged record is created again when its key is read, and an invalid key gets no record', async () => {
  const logged = vi.spyOn(debug, 'error').mockImplementation(() => {});
  expect(await keys.setItem('odd', 'no-key-at-all')).toBe(true);
  await keys.setItem(alice.publicKey, alice.phrase);
  await CachedKeychain.getAllAddresses();
  await cache.setItem(alice.publicKey, '{');
  expect(await CachedKeychain.getAllAddresses()).toEqual([]);
  await keys.getItem(alice.publicKey);
  expect(await CachedKeychain.getAllAddresses()).toEqual([ofAlice]);
  expect(String(logged.mock.calls)).not.toContain('no-key-at-all');
});

test('an address that belongs to a phrase and to a separate EVM key is listed once', async () => {
  const { address, privateKey } = at("m/44'/60'/0'/0/0");
  await keys.setItem(alice.publicKey, alice.phrase);
  await keys.setItem(address.toLowerCase(), privateKey);
  expect(await CachedKeychain.getAllAddresses()).toEqual([
    ofAlice,
    { nvx: expect.stringMatching(/^PUB_K1_/) },
  ]);
});
