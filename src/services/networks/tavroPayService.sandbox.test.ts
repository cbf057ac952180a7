/*
 * Runs the pay service against the sandbox server and checks what can be bought after good,
 * broken, failed and stalled responses. The service is a singleton that keeps its tokens, so each
 * test imports a fresh copy through `start`. Faults are set on the sandbox before `init` sends the
 * request that should meet them.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { beforeEach, expect, test, vi } from 'vitest';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const SERVICE = 'norvix/identity/v1/chain';

/** Returns a new service, as after a start of the app. */
async function start() {
  // Without this the import would return the cached module, with the tokens of the previous test.
  vi.resetModules();
  const { tavroPayService } = await import('./tavroPayService');
  return tavroPayService;
}

beforeEach(async () => {
  // The last test installs fake timers and does not remove them itself.
  vi.useRealTimers();
  await control.reset();
});

test('loads the tokens that can be bought, and tries again only after a failure', async () => {
  const pay = await start();
  // Only the first request fails. It yields no records, so the service forgets its loading promise
  // and the next `init` asks again.
  await control.fault(SERVICE, { status: 503, times: 1 });
  await pay.init();
  expect(pay.isChainSupported('norvix')).toBe(false);
  await control.takeRequests(); // The next call returns only requests from here on.
  await pay.init();
  await pay.init();
  // Two calls of `init` made one request, since the second got the promise of the first.
  expect((await control.requests()).map(({ service }) => service)).toEqual([SERVICE]);
  expect(pay.getGroupIdForChain('norvix')).toBe('norvix');
  expect(pay.getMappedSymbol('norvix', 'XBTC')).toBe('BTC');
  expect([pay.isTokenSupported('norvix', 'XBTC'), pay.isTokenSupported('norvix', 'BTC')]).toEqual([
    true,
    false,
  ]);
  // Symbols are looked up in a Map. A plain object would find its inherited `constructor` here.
  expect(pay.getMappedSymbol('norvix', 'constructor')).toBe('constructor');
  expect([pay.isChainSupported('norvix'), pay.isChainSupported('sepolia')]).toEqual([true, false]);
});

test.each([
  [
    'a later record replaces an earlier one, and a record without a group or tokens is ignored',
    {
      body: JSON.stringify([
        { chain_name: 'tavro', tp_network_group_id: 'old', mapped_symbols: {} },
        { chain_name: 'tavro', tp_network_group_id: 7, mapped_symbols: { TAVRO: '' } },
        { chain_name: 'optimism', tp_network_group_id: '', mapped_symbols: { ETH: 'ETH' } },
        { chain_name: 'ethereum', tp_network_group_id: 'eth', mapped_symbols: null },
        { chain_name: null, tp_network_group_id: 'odd' },
      ]),
    },
    { groupId: 7, supported: ['tavro'] },
  ],
  ['nothing can be bought after a response that is not a list', { body: '{"error":"down"}' }, {}],
  ['nothing can be bought after an incomplete response', { truncate: true }, {}],
  ['nothing can be bought after an error', { status: 503 }, {}],
])(
  '%s',
  async (_, fault, {
    groupId,
    supported = [] as string[],
  }: { groupId?: number; supported?: string[] }) => {
    await control.fault(SERVICE, fault);
    const pay = await start();
    await pay.init();
    expect(pay.getGroupIdForChain('tavro')).toBe(groupId);
    const chains = ['norvix', 'tavro', 'optimism', 'ethereum'];
    // Ethereum has a group but no symbols, so it is not supported.
    expect(chains.filter((chain) => pay.isChainSupported(chain))).toEqual(supported);
    expect(pay.getMappedSymbol('tavro', 'TAVRO')).toBe('TAVRO');
  },
);

test('the start of the app waits 5 seconds for the whole response, and no longer', async () => {
  let isAsked = false;
  // Sends the headers and the start of a list but never ends the response, so a timeout that
  // covered only the headers would not help.
  const server = createServer((_, response) => {
    isAsked = true;
    response.writeHead(200, { 'Access-Control-Allow-Origin': '*' }).write('[');
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  // `endpoints.ts` reads this address once, on loading, so it has to be set before `start`.
  settings.norvix.norvix.identity = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  const pay = await start();
  // `setImmediate` stays real, because the loop below needs it to let the network traffic proceed.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const done = vi.fn();
  const init = pay.init().then(done);
  while (!isAsked) await new Promise(setImmediate);
  // 4900 ms is just short of the limit, and the further 200 ms make 5100, just past it.
  await vi.advanceTimersByTimeAsync(4900);
  expect(done).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  await init;
  expect(pay.isChainSupported('norvix')).toBe(false);
  // The unfinished response would otherwise keep its connection, and so the server, open.
  server.closeAllConnections();
  server.close();
});
