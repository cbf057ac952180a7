import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { convertNorvixToEVMPvtKey, convertNorvixToTavroPvtKey } from '@/services/keys/conversions';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { type Seed, seeds } from '../../../sandbox/seeds';
import { type AppStore, configureStore } from '../configureStore';
import { getAccountsForPbKey, NoResponseError, openSecret } from './accountsOfTypedKey';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
let store: AppStore;

beforeAll(async () => {
  await appService.initialize();
  store = configureStore(await initRepositories()).store;
});
beforeEach(() => control.reset());

const accountsOf = ({ publicKey }: Seed) => store.dispatch(getAccountsForPbKey(publicKey));

test.each([
  ['a phrase', seeds.alice.phrase, seeds.alice.phrase],
  ['a key', seeds.alice.privateKey, seeds.alice.privateKey],
  ['a key on two lines', seeds.alice.privateKey.replace('qv', 'q\nv'), seeds.alice.privateKey],
  ['a key in groups', seeds.alice.privateKey.replace(/.{4}/g, '$& '), seeds.alice.privateKey],
  ['an EVM key', convertNorvixToEVMPvtKey(seeds.alice.privateKey), seeds.alice.privateKey],
  ['a Tavro key', convertNorvixToTavroPvtKey(seeds.alice.privateKey), seeds.alice.privateKey],
])(
  'opening %s returns the secret in the format of the network, and its public key',
  async (_kind, text, secret) => {
    const { publicKey } = seeds.alice;
    expect(await store.dispatch(openSecret(text))).toEqual({ secret, publicKey });
  },
);

test('an invalid secret is refused, and no error message contains it', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const { phrase, privateKey, publicKey } = seeds.alice;
  const wrong = [
    phrase.replace('skill', 'skil'),
    phrase.replace('exact estate', 'estate exact'),
    phrase.replace('skill', ' skill'),
    `${privateKey.slice(0, -1)}L`,
    publicKey,
    `0x${'1'.repeat(40)}`,
  ];
  for (const text of wrong) {
    const failure = await store.dispatch(openSecret(text)).catch((error: Error) => error);
    expect(failure).toBeInstanceOf(Error);
    expect(`${failure}${log.mock.calls}`).not.toContain(text.slice(0, 20));
  }
  log.mockRestore();
});

test('a key finds the accounts that it controls, with the permission that it has in each', async () => {
  const found = async (seed: Seed) =>
    (await accountsOf(seed)).map(({ actor, permission }) => `${actor}@${permission}`);
  expect(await found(seeds.carol)).toEqual([
    'carol@active',
    'carolbakery@active',
    'carolsavings@active',
  ]);
  expect(await found(seeds.dana)).toEqual(['dana@active']);
  expect(await found(seeds.danasOwner)).toEqual(['dana@owner']);
  expect(await found(seeds.stranger)).toEqual([]);
  expect((await accountsOf(seeds.carol))[1]).toMatchObject({
    name: "Carol's Bakery",
    keys: [seeds.carol.publicKey],
  });
});

test('if the nodes do not respond, the search fails and does not return an empty list', async () => {
  await control.fault('norvix/light-api', { status: 500 });
  await control.fault('norvix/hyperion', { status: 500 });
  expect(await accountsOf(seeds.alice)).toHaveLength(1);

  await control.fault('norvix/node*', { status: 500 });
  await expect(accountsOf(seeds.alice)).rejects.toThrow(NoResponseError);

  await control.fault('norvix/light-api', null);
  await expect(accountsOf(seeds.alice)).rejects.toThrow(NoResponseError);
});

test('accounts with huge images that strangers create for a key do not keep its owner from logging in', async () => {
  const { publicKey } = seeds.bruno;
  const authority = {
    threshold: 1,
    keys: [{ key: publicKey, weight: 1 }],
    accounts: [],
    waits: [],
  };
  const letters = [...'abcdefgh'];
  const gifts = letters.flatMap((first) => letters.map((second) => `gift${first}${second}`));
  for (const name of gifts) {
    const account = { creator: 'colin', name, owner: authority, active: authority };
    await control.run('norvix.execute', 'norvix', 'eosio', 'newaccount', account, 'colin');
  }
  await control.fault('norvix/node*', { hang: true, path: '/v1/chain/get_table_rows' });
  const request = vi.spyOn(globalThis, 'fetch');
  const found = await accountsOf(seeds.bruno);
  expect(found.map(({ actor }) => actor)).toEqual(['bruno', ...gifts]);
  expect(request.mock.calls.length).toBeLessThan(gifts.length);
  request.mockRestore();
});

test('while one node alone responds, it cannot deny one of the accounts that the index service names', async () => {
  await control.fault('norvix/node1', { status: 502 });
  await control.fault('norvix/node2', { status: 502 });
  expect(await accountsOf(seeds.alice)).toHaveLength(1);
  const name = (...names: string[]) => {
    const accounts = Object.fromEntries(names.map((actor) => [actor, []]));
    return control.fault('norvix/light-api', { body: JSON.stringify({ norvix: { accounts } }) });
  };
  // Whoever runs the service could create an unknown account later, and take what the user receives there.
  await name('unknown', 'alice');
  expect((await accountsOf(seeds.alice)).map(({ actor }) => actor)).toEqual(['alice']);
  await name('alice', 'bruno');
  await expect(accountsOf(seeds.alice)).rejects.toThrow(NoResponseError);
  await control.fault('norvix/node1', null);
  expect(await accountsOf(seeds.alice)).toHaveLength(1);
  await name('unknown', 'bruno');
  expect(await accountsOf(seeds.stranger)).toEqual([]);
});

test('an account that names the key only in another permission does not keep its owner from logging in', async () => {
  await control.fault('norvix/node*', {
    status: 404,
    path: '/v1/chain/get_accounts_by_authorizers',
  });
  const keys = [{ key: seeds.alice.publicKey, weight: 1 }];
  const auth = { threshold: 1, keys, accounts: [], waits: [] };
  const change = { account: 'colin', permission: 'shop', parent: 'active', auth };
  await control.run('norvix.execute', 'norvix', 'eosio', 'updateauth', change, 'colin');
  expect((await accountsOf(seeds.alice)).map(({ actor }) => actor)).toEqual(['alice']);
});

const accountRow = (account_name: string) => ({
  account_name,
  permission_name: 'active',
  authorizing_key: seeds.alice.publicKey,
});
const manyRows = Array.from({ length: 9999 }, (_, i) =>
  accountRow(i.toString(5).replaceAll('0', '5')),
);

test('the own account is found after thousands that strangers have created for its key', async () => {
  const body = JSON.stringify({ accounts: [...manyRows, accountRow('alice')] });
  await control.fault('norvix/node*', { path: '/v1/chain/get_accounts_by_authorizers', body });
  expect((await accountsOf(seeds.alice)).at(-1)).toMatchObject({ actor: 'alice' });
});

test('nor does it matter that each node names the accounts in another order', async () => {
  const path = '/v1/chain/get_accounts_by_authorizers';
  for (const node of [1, 2, 3]) {
    const rows = [...manyRows.slice(node), ...manyRows.slice(0, node), accountRow('alice')];
    await control.fault(`norvix/node${node}`, { path, body: JSON.stringify({ accounts: rows }) });
  }
  expect((await accountsOf(seeds.alice)).at(-1)).toMatchObject({ actor: 'alice' });
});

test('a single node does not decide which accounts a key has, if its response alone arrives at the second attempt', async () => {
  const path = '/v1/chain/get_accounts_by_authorizers';
  await control.fault('norvix/node1', { path, body: '{"accounts":[]}' });
  const arrivals: Record<string, boolean[]> = { node1: [false, true], node2: [true, false] };
  const send = globalThis.fetch;
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    const [, node] = /(node\d).*get_accounts_by_authorizers/.exec(`${url}`) ?? [];
    if (node && !arrivals[node]?.shift()) throw new TypeError('fetch failed');
    return send(url, init);
  });
  onTestFinished(() => fetch.mockRestore());
  expect(await accountsOf(seeds.alice)).toMatchObject([{ actor: 'alice' }]);
});

test.each([
  ['replace the accounts of a key with that of a stranger', 2, [accountRow('bruno')]],
  [
    'prevent a log-in with rows that cannot be read',
    1,
    [null, { ...accountRow('a'), authorizing_key: 'b' }],
  ],
  ['list so many accounts that the app hangs', 1001, manyRows],
  [
    // Phones would need minutes to decode a thousand long keys.
    'list accounts of other keys',
    1,
    [{ ...accountRow('a'), authorizing_key: seeds.bruno.publicKey }],
  ],
  [
    'list a key so long that the app hangs',
    1,
    [{ ...accountRow('a'), authorizing_key: `PUB_WA_${'6'.repeat(200_000)}` }],
  ],
])('a single node cannot %s', async (_, count, accounts) => {
  const path = '/v1/chain/get_accounts_by_authorizers';
  await control.fault('norvix/node1', { path, body: JSON.stringify({ accounts }) });
  await control.fault('norvix/node2', { status: 502 });
  const actors = (await accountsOf(seeds.alice)).map(({ actor }) => actor);
  expect(actors).toContain('alice');
  expect(actors).toHaveLength(count);
  // Two honest nodes outvote it.
  await control.fault('norvix/node2', null);
  expect((await accountsOf(seeds.alice)).map(({ actor }) => actor)).toEqual(['alice']);
});
