import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SandboxControl } from '../../sandbox/control';
import { NodeClient } from './nodeClient';

const settings = globalThis.walletPage?.settings as WalletSettings;
const control = new SandboxControl(new URL(settings.explorerApi).origin);

/** The nodes that were asked since the last look. */
const asked = async () => (await control.requests(true)).map(({ service }) => service.slice(-5));

beforeEach(() => control.reset());
afterEach(() => {
  vi.useRealTimers();
});

it.each([
  ['a page in place of an answer', { body: '<html>Welcome to the hotel</html>' }],
  ['an empty body', { body: '' }],
  ['half an answer', { truncate: true }],
  ['a gateway without a node', { status: 502, body: '{"message":"no backend"}' }],
  ['"Busy"', { busy: true }],
  ['"Busy" with status 429', { busy: true, status: 429 }],
])('goes on to the next node after %s, and asks the first last for a while', async (_, fault) => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  await control.fault('norvix/node1', fault);
  await nodes.get_info();
  await nodes.get_account('alice');
  expect(await asked()).toEqual(['node1', 'node2', 'node2']);

  // Also for a client that is made later.
  vi.advanceTimersByTime(4 * 60_000);
  await new NodeClient(settings.norvix.norvix.nodes).get_info();
  expect(await asked()).toEqual(['node2']);

  await control.fault('norvix/node1', null);
  vi.advanceTimersByTime(2 * 60_000);
  await nodes.get_info();
  expect(await asked()).toEqual(['node1']);
});

it('gives up a node that stays silent for 10 seconds', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await control.fault('norvix-test/node1', { hang: true });
  const answer = new NodeClient(settings.norvix['norvix-test'].nodes).get_info();
  while ((await control.requests()).length === 0);
  await vi.advanceTimersByTimeAsync(9_900);
  expect(await asked()).toEqual(['node1']);
  await vi.advanceTimersByTimeAsync(200);
  await expect(answer).resolves.toHaveProperty('chain_id');
  expect(await asked()).toEqual(['node2']);
});

it('does not ask another node for what the chain refuses', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  await expect(nodes.get_account('nobody.here')).rejects.toThrow(/unknown key/);
  expect(await asked()).toHaveLength(1);
});

it('asks every node for a call that some do not serve', async () => {
  const nodes = new NodeClient(settings.norvix.norvix.nodes);
  await expect(nodes.fetch('/v1/fio/get_names')).rejects.toThrow('Unknown Endpoint');
  expect(await asked()).toHaveLength(3);
  await nodes.get_info();
  expect(await asked()).toEqual(['node1']);
});

it('fails with a plain error when no node answers', async () => {
  await control.fault('norvix-test/node*', { status: 503 });
  const nodes = new NodeClient(settings.norvix['norvix-test'].nodes);
  await expect(nodes.get_info()).rejects.toMatchObject({ name: 'RpcError', json: 'Error' });
});
