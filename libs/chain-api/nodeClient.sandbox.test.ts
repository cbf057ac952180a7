import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SandboxControl } from '../../sandbox/control';
import { forgetFailedNodes } from './failedNodes';
import { NodeClient } from './nodeClient';

const settings = globalThis.walletPage?.settings as WalletSettings;
const control = new SandboxControl(new URL(settings.explorerApi).origin);

const TWO_MINUTES_IN_BLOCKS = 240;

/** Returns the nodes that received a request since the last call. */
const askedNodes = async () =>
  (await control.takeRequests()).map(({ service }) => service.slice(-5));

function accountWithKeys(count: number, key = 'PUB_K1_a'): string {
  const keys = Array.from({ length: count }, () => ({ key, weight: 1 }));
  const required_auth = { threshold: 1, keys, accounts: [], waits: [] };
  return JSON.stringify({ permissions: [{ perm_name: 'active', required_auth }] });
}

beforeEach(() => control.reset());
afterEach(() => {
  vi.useRealTimers();
});

it.each([
  ['a web page instead of a response', { body: '<html>Welcome to the hotel</html>' }],
  ['an empty body', { body: '' }],
  ['half a response', { truncate: true }],
  ['a gateway without a node', { status: 502, body: '{"message":"no backend"}' }],
  ['an account without lists', { body: '{"permissions":[{"required_auth":{"keys":[]}}]}' }],
  ['an account with thousands of keys', { body: accountWithKeys(5000) }],
  ['an account with an endless key', { body: accountWithKeys(1, `PUB_WA_${'a'.repeat(5000)}`) }],
  ['"Busy"', { busy: true }],
  ['"Busy" with status 429', { busy: true, status: 429 }],
])(
  'asks the next node after %s, and for some minutes tries the first node only after the others',
  async (_, fault) => {
    vi.useFakeTimers({ toFake: ['Date'] });
    const nodes = new NodeClient(settings.norvix.norvix.nodes);
    await control.fault('norvix/node1', fault);
    await nodes.get_account('alice');
    await nodes.get_account('alice');
    expect(await askedNodes()).toEqual(['node1', 'node2', 'node2']);

    // A client that is created later avoids the node too.
    vi.advanceTimersByTime(4 * 60_000);
    await new NodeClient(settings.norvix.norvix.nodes).get_account('alice');
    expect(await askedNodes()).toEqual(['node2']);

    await control.fault('norvix/node1', null);
    vi.advanceTimersByTime(2 * 60_000);
    await nodes.get_account('alice');
    expect(await askedNodes()).toEqual(['node1']);
  },
);

it('asks the next node if one does not respond in 10 seconds', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await control.fault('norvix-test/node1', { hang: true });
  const response = new NodeClient(settings.norvix['norvix-test'].nodes).get_account('alice');
  while ((await control.requests()).length === 0);
  await vi.advanceTimersByTimeAsync(9_900);
  expect(await askedNodes()).toEqual(['node1']);
  await vi.advanceTimersByTimeAsync(200);
  await expect(response).resolves.toHaveProperty('account_name');
  expect(await askedNodes()).toEqual(['node2']);
});

it('does not believe the first node alone after all requests have failed once', async () => {
  const { nodes } = settings.norvix.norvix;
  const readBalance = () =>
    new NodeClient(nodes).readAgreedList((node) =>
      node.get_currency_balance('eosio.token', 'alice'),
    );
  const balance = await readBalance();
  const path = '/v1/chain/get_currency_balance';
  await control.fault('norvix/node1', { path, body: '["9999.0000 NVX"]' });
  const fetch = vi.spyOn(globalThis, 'fetch');
  for (const _ of nodes) fetch.mockRejectedValueOnce(new TypeError('fetch failed'));
  expect(await readBalance()).toEqual(balance);
});

it('does not believe the first node alone if one request to each of the others gets lost', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  const readBalance = () =>
    nodes.readAgreedList((node) => node.get_currency_balance('eosio.token', 'alice'));
  const balance = await readBalance();
  const path = '/v1/chain/get_currency_balance';
  await control.fault('norvix/node1', { path, body: '["9999.0000 NVX"]' });
  for (const other of ['norvix/node2', 'norvix/node3']) {
    await control.fault(other, { path, status: 502, times: 1 });
  }
  expect(await readBalance()).toEqual(balance);
});

it('does not believe the only node that has responded before the connection was lost', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  const read = vi.fn().mockRejectedValue(new Error('no connection'));
  read.mockResolvedValueOnce(['9999.0000 NVX']);
  await expect(nodes.readAgreedList(read)).rejects.toThrow('no connection');
});

it('believes that the chain refuses a request if two nodes say so', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  await expect(nodes.get_account('nobody.here')).rejects.toThrow(/unknown key/);
  expect(await askedNodes()).toEqual(['node1', 'node2']);
  const body = '{"code":500,"error":{"code":3010001}}';
  await control.fault('norvix/node1', { status: 500, body });
  await expect(nodes.get_account('alice')).resolves.toHaveProperty('account_name', 'alice');
});

it.each([
  ['had no time for the request', 3080006],
  ['has no plugin for it', 3110006],
  ['does not store the block', 3100002],
])('asks the next node if one %s', async (_, code) => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  await control.fault('norvix/node1', {
    status: 500,
    body: JSON.stringify({ code: 500, error: { code } }),
  });
  await nodes.get_account('alice');
  expect(await askedNodes()).toEqual(['node1', 'node2']);
});

it('asks all nodes for a call that they do not support, and does not count this as a failure', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  await expect(nodes.fetch('/v1/fio/get_names')).rejects.toThrow('Unknown Endpoint');
  expect(await askedNodes()).toHaveLength(3);
  await nodes.get_account('alice');
  expect(await askedNodes()).toEqual(['node1']);
});

it('throws an RpcError if no node responds', async () => {
  await control.fault('norvix-test/node*', { status: 503 });
  const nodes = new NodeClient(settings.norvix['norvix-test'].nodes);
  await expect(nodes.get_info()).rejects.toMatchObject({ name: 'RpcError', json: 'Error' });
});

it.each([
  ['is right', 0],
  ['is as late as that node', -2],
  ['is an hour fast', 60],
])("does not trust a node that is out of sync if the device's clock %s", async (_, minutes) => {
  for (const lateNode of [1, 2, 3]) {
    forgetFailedNodes();
    await control.reset();
    // Moving the sandbox's clock has the same effect as moving the device's clock the other way.
    await control.advance(-minutes * 60_000);
    await control.run('norvix.lag', 'norvix', lateNode, TWO_MINUTES_IN_BLOCKS);
    const nodes = new NodeClient(settings.norvix.norvix.nodes, { maxSecondsApart: 20 });
    const { head_block_time } = await nodes.get_info();
    const time = await control.run<number>('time');
    expect(time - Date.parse(`${head_block_time}Z`)).toBeLessThan(10_000);
    await askedNodes();
    await nodes.get_account('alice');
    expect(await askedNodes()).toEqual([lateNode === 1 ? 'node2' : 'node1']);
  }
});

it.each([[[2, 3]], [[1]]])(
  'waits less than 5 seconds if these nodes do not respond: %j',
  async (silent) => {
    for (const node of silent) await control.fault(`norvix/node${node}`, { hang: true });
    const nodes = new NodeClient(settings.norvix.norvix.nodes, { maxSecondsApart: 20 });
    const start = Date.now();
    await nodes.get_info();
    await nodes.get_account('alice');
    expect(Date.now() - start).toBeLessThan(5000);
  },
);

it('does not trust a node that is out of sync if the others have failed recently', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes, { maxSecondsApart: 20 });
  await control.run('norvix.lag', 'norvix', 3, TWO_MINUTES_IN_BLOCKS);
  for (const node of [1, 2]) await control.fault(`norvix/node${node}`, { busy: true, times: 1 });
  await nodes.get_account('alice');
  const { head_block_time } = await nodes.get_info();
  const time = await control.run<number>('time');
  expect(time - Date.parse(`${head_block_time}Z`)).toBeLessThan(10_000);
});

it('does not prefer a node because it reports a slightly newer block', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes, { maxSecondsApart: 20 });
  // Without the device's clock, the nodes need each other's confirmation, so all are asked.
  await control.advance(3_600_000);
  const info = await nodes.get_info();
  const time = (await control.run<number>('time')) + 10_000;
  const head_block_time = new Date(time).toISOString().slice(0, -1);
  const body = JSON.stringify({ ...info, head_block_time, head_block_num: 999_999_999 });
  await control.fault('norvix/node3', { path: '/v1/chain/get_info', body });
  expect((await nodes.get_info()).head_block_num).toBeLessThan(999_999_999);
});
