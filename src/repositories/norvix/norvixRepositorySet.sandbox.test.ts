/*
 * Tests how sets of Norvix repositories are built, shared and given their store, and how the API
 * context behaves when services hang or fail. Requests go to the sandbox, where `control` injects
 * faults and lists the services that were asked. The reset before each test concerns only the
 * sandbox: `norvixRepositorySet` keeps its store and its sets. The first test must therefore run
 * before any other that builds the set of the test network, because it counts the builds.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import type { NorvixChainName } from '@/types/chains';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { createApiContext } from './apiContext';
import { norvixRepositorySet } from './norvixRepositorySet';
import { RepositoriesNorvix } from './repositoriesNorvix';

const settings = globalThis.walletPage?.settings as WalletSettings;
const control = new SandboxControl(new URL(settings.explorerApi).origin);

beforeAll(() => appService.initialize());
beforeEach(() => control.reset());

test('builds one set of repositories for each network, and each knows the account, whether it is built before or after `setStore`', async () => {
  const { publicKey } = seeds.tina;
  // Built before `setStore`, so this set receives the store from the loop in `setStore`. Later
  // sets receive it in `setRepository`.
  const mainSet = await norvixRepositorySet.fetchRepositories();
  // `getAvailableKeys` must return only the first of these keys.
  const currentAuth = { actor: 'tina', keys: [publicKey, '0x12'] };
  norvixRepositorySet.setStore({ getState: () => ({ account: { currentAuth } }), dispatch() {} });

  // Only the first build fails; after that the spy calls the real `initialize`. A failed build
  // must leave `runningBuilds`, or every later call would get the same rejection.
  const build = vi.spyOn(RepositoriesNorvix, 'initialize').mockRejectedValueOnce(new Error('no'));
  const readTina = (set: RepositoriesNorvix) => set.account.getAuthInfo('tina');
  await expect(norvixRepositorySet.executeAction(readTina, 'norvix-test')).rejects.toThrow(
    'Chain client initialized with error',
  );

  // The first call starts the build. The other two find it in `runningBuilds` and share its
  // promise.
  const testNetworkSets = await Promise.all([
    norvixRepositorySet.fetchRepositories('norvix-test'),
    norvixRepositorySet.initialize('norvix-test'),
    norvixRepositorySet.fetchRepositories('norvix-test'),
  ]);
  expect(new Set(testNetworkSets).size).toBe(1);
  // One build failed and one served all three calls. The main set was built before the spy
  // existed.
  expect(build).toHaveBeenCalledTimes(2);
  for (const { transaction } of [mainSet, ...testNetworkSets]) {
    expect(await transaction.getAvailableKeys()).toEqual([publicKey]);
  }

  // The set of the main network still reads its own network.
  expect(await norvixRepositorySet.executeAction(readTina, 'norvix-test')).not.toBeNull();
  // Tina is known on the test network only, so null shows that the main set was not redirected.
  expect(await norvixRepositorySet.executeAction(readTina)).toBeNull();
  expect(await mainSet.account.getAuthInfo('alice')).not.toBeNull();
});

test('the free coins of the test network have no price, although they have the names of the real ones', async () => {
  const priceOn = async (chainName: NorvixChainName) => {
    const { tokens } = await norvixRepositorySet.fetchRepositories(chainName);
    return (await tokens.fetchAllTokens()).find(({ symbol }) => symbol === 'XUSDC')?.price.usd;
  };
  expect(await priceOn('norvix')).toBe(1);
  expect(await priceOn('norvix-test')).toBe(0);
});

test('does not wait for a service that does not respond', async () => {
  await control.fault('norvix/hyper*', { hang: true });
  const start = Date.now();
  const { apiClient } = await createApiContext();
  // Awaiting the hanging service would exceed this limit.
  expect(Date.now() - start).toBeLessThan(400);
  expect(apiClient.api.signatureProvider).toBeDefined();
  expect(await apiClient.getEosBalance('alice')).toMatch(/ NVX$/);
});

test('a public document cannot name a false indexer, even if those of the settings are away', async () => {
  await control.fault('norvix/hyperion*', { status: 502 });
  const { apiClient } = await createApiContext();
  await expect(apiClient.getActionsFromHyperion('alice', { limit: 1 })).rejects.toThrow();
  const asked = (await control.requests()).map(({ service }) => service);
  // The `Set` drops repeated requests, so this checks only that these two indexers were asked and
  // no other service was.
  expect(new Set(asked)).toEqual(new Set(['norvix/hyperion', 'norvix/hyperion2']));
});

test('passes the provider of a browser wallet to `transaction` but not to `charts`, and reports no pending transaction', async () => {
  const set = await RepositoriesNorvix.initialize();
  // An empty object is enough, because only its identity is compared.
  const provider = {};
  set.setProviderToAllRepositories(provider);
  expect(set.transaction.getProvider()).toBe(provider);
  expect(set.charts.getProvider()).toBeUndefined();
  expect(await set.transaction.checkPendingTx()).toBe(false);
});
