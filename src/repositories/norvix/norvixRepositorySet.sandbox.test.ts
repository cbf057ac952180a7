import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { appService } from '@/services/appService';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { createApiContext } from './apiContext';
import { norvixRepositorySet } from './norvixRepositorySet';
import { RepositoriesNorvix } from './repositoriesNorvix';

// The real timeout is too long for a test.
vi.mock('../constants', async (original) => ({
  ...(await original<object>()),
  REQUEST_TIMEOUT: 500,
}));

const settings = globalThis.walletPage?.settings as WalletSettings;
const control = new SandboxControl(new URL(settings.explorerApi).origin);

const firstIndexer = 'norvix/hyperion';

beforeAll(() => appService.initialize());
beforeEach(() => control.reset());

test('builds one set of repositories for each network, and each knows the account, whether it is built before or after `setStore`', async () => {
  const { publicKey } = seeds.tina;
  const mainSet = await norvixRepositorySet.fetchRepositories();
  const currentAuth = { actor: 'tina', keys: [publicKey, '0x12'] };
  norvixRepositorySet.setStore({ getState: () => ({ account: { currentAuth } }), dispatch() {} });

  const build = vi.spyOn(RepositoriesNorvix, 'initialize').mockRejectedValueOnce(new Error('no'));
  const readTina = (set: RepositoriesNorvix) => set.account.getAuthInfo('tina');
  await expect(norvixRepositorySet.executeAction(readTina, 'norvix-test')).rejects.toThrow(
    'Chain client initialized with error',
  );

  const testNetworkSets = await Promise.all([
    norvixRepositorySet.fetchRepositories('norvix-test'),
    norvixRepositorySet.initialize('norvix-test'),
    norvixRepositorySet.fetchRepositories('norvix-test'),
  ]);
  expect(new Set(testNetworkSets).size).toBe(1);
  expect(build).toHaveBeenCalledTimes(2);
  for (const { transaction } of [mainSet, ...testNetworkSets]) {
    expect(await transaction.getAvailableKeys()).toEqual([publicKey]);
  }

  // The set of the main network still reads its own network.
  expect(await norvixRepositorySet.executeAction(readTina, 'norvix-test')).not.toBeNull();
  expect(await norvixRepositorySet.executeAction(readTina)).toBeNull();
  expect(await mainSet.account.getAuthInfo('alice')).not.toBeNull();
});

test('does not wait for a service that does not respond', async () => {
  for (const service of ['documents', 'norvix/hyper*'])
    await control.fault(service, { hang: true });
  const start = Date.now();
  const { apiClient } = await createApiContext();
  expect(Date.now() - start).toBeLessThan(400);
  expect(apiClient.api.signatureProvider).toBeDefined();
  expect(await apiClient.getEosBalance('alice')).toMatch(/ NVX$/);
});

test('asks no nodes of the public document, and only a few of its indexers, however long the lists are', async () => {
  const { nodes, hyperion } = settings.norvix.norvix;
  const list = (url = '') => Array.from({ length: 1000 }, (_, i) => `${url}/${i}`);
  const rpcEndpoints = list(nodes[0]?.replace('node1', 'node5'));
  const body = JSON.stringify({ rpcEndpoints, hyperionEndpoints: list(hyperion) });
  await control.fault('documents', { body });
  await control.run('indexer.set', firstIndexer, { blocksBehind: 5000 });
  const { apiClient } = await createApiContext();
  await control.fault('norvix/node*', { status: 502 });
  await expect(apiClient.getEosBalance('alice')).rejects.toThrow();
  await apiClient.getActionsFromHyperion('alice', { limit: 1 });
  const asked = (await control.requests()).map(({ service }) => service);
  expect(asked).not.toContain('norvix/node5');
  expect(asked.length).toBeLessThan(30);
});

const changeFirstIndexer = (state: object) => () => control.run('indexer.set', firstIndexer, state);

test.each([
  [
    'the first',
    'it has read the newest blocks',
    changeFirstIndexer({ blocksBehind: 0, queryTime: 90 }),
    'hyperion',
  ],
  [
    'the first',
    'only its first response is late, and the public document names only the second',
    async () => {
      await control.fault(firstIndexer, { hang: true, times: 1 });
      const hyperionEndpoints = [settings.norvix.norvix.hyperion.replace('hyperion', 'hyperion2')];
      await control.fault('documents', { body: JSON.stringify({ hyperionEndpoints }) });
    },
    'hyperion',
  ],
  [
    'the second',
    'the first lags',
    changeFirstIndexer({ blocksBehind: 5000, queryTime: 1 }),
    'hyperion2',
  ],
  ['the second', 'the first hangs', () => control.fault(firstIndexer, { hang: true }), 'hyperion2'],
] as const)('reads histories from %s indexer if %s', async (_which, _when, arrange, expected) => {
  await arrange();
  const { apiClient } = await createApiContext();
  const readHistory = () => apiClient.getActionsFromHyperion('alice', { limit: 1 });
  await readHistory(); // Now an indexer has been chosen.
  await control.fault('norvix/hyper*', null);
  await control.takeRequests();
  await readHistory();
  expect(await control.requests()).toMatchObject([{ service: `norvix/${expected}` }]);
});

test('passes the provider of a browser wallet to `transaction` but not to `charts`, and reports no pending transaction', async () => {
  const set = await RepositoriesNorvix.initialize();
  const provider = {};
  set.setProviderToAllRepositories(provider);
  expect(set.transaction.getProvider()).toBe(provider);
  expect(set.charts.getProvider()).toBeUndefined();
  expect(await set.transaction.checkPendingTx()).toBe(false);
});
