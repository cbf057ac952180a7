import { setChainSettings } from '@libs/chain-constants/chainSettings';
import { Constants } from '@libs/chain-constants/constants';
import { afterEach, expect, it, vi } from 'vitest';
import settings from '../../settings/sandbox.json';
import { ApiClass } from './apiClass';
import { get, http, patch, post } from './http';

setChainSettings(settings);

function constantsOf(network: string, more: Partial<Constants> = {}) {
  const constants = new Constants();
  constants.initialize(network);
  return Object.assign(constants, more);
}

/** Makes every request return this response. */
function respondWith(text: string, status = 200) {
  const fetch = vi.fn(async (_url: string, _init: RequestInit) => new Response(text, { status }));
  vi.stubGlobal('fetch', fetch);
  return fetch;
}

afterEach(() => {
  vi.unstubAllGlobals();
});

it('can be initialised again when other URLs become known', async () => {
  const client = new ApiClass();
  expect(client).toMatchObject({ isInitialized: false, rpc: undefined, api: undefined });

  const constants = constantsOf('norvix-test', { LIGHT_API: '', HYPERION_URL: '' });
  client.initialize(constants);
  expect(client).toMatchObject({ isInitialized: true, lightApi: undefined });
  expect(client.createIndexer()).toBeUndefined();

  const signatureProvider = { getAvailableKeys: vi.fn(), sign: vi.fn() };
  client.api.signatureProvider = signatureProvider;
  client.initialize(constants, { rpcEndpoints: ['https://node'], lightEndpoint: 'https://light' });
  expect(client.api.signatureProvider).toBeUndefined();

  const fetch = respondWith('{"rows":[],"balances":[]}');
  await client.lightApi?.get_balances('alice');
  await client.getNvxAccountStakes('alice');
  expect(fetch.mock.calls.map(([url]) => url)).toEqual([
    'https://light/api/balances/norvixtest/alice',
    'https://node/v1/chain/get_table_rows',
  ]);
});

it('keeps its URLs if the new ones are invalid', () => {
  const client = new ApiClass('norvix');
  const { rpc } = client;
  const broken = { rpcEndpoints: 'https://node' as unknown as string[] };
  expect(() => client.initialize(client.constants, broken)).toThrow('cannot be read');
  expect(client.rpc).toBe(rpc);
});

it('sends a JSON header unless other headers are given, and a body only if there is one', async () => {
  const fetch = respondWith('');
  const json = { 'Content-Type': 'application/json' };
  await get('https://a');
  await get('https://a', {});
  await post('https://a', { b: 1 });
  await patch('https://a');
  expect(fetch.mock.calls.map(([, { method, body, headers }]) => [method, body, headers])).toEqual([
    ['GET', undefined, json],
    ['GET', undefined, {}],
    ['POST', '{"b":1}', json],
    ['PATCH', undefined, json],
  ]);
});

it.each([
  [200, '{"a":1}', { a: 1 }],
  [200, 'not JSON', undefined],
  [204, '', undefined],
])('accepts a response with status %i and the body "%s"', async (status, text, json) => {
  vi.stubGlobal('fetch', async () => new Response(text || null, { status }));
  expect(await http({ path: 'https://a', method: 'GET' })).toEqual(json);
});

it.each([
  [400, '{"error":"mfa_required"}', { error: 'mfa_required' }],
  [500, '', 'Error'],
  [502, '<html></html>', 'Error'],
])(
  'throws an RpcError for a response with status %i and the body "%s"',
  async (status, text, json) => {
    respondWith(text, status);
    await expect(get('https://a')).rejects.toMatchObject({ name: 'RpcError', json });
  },
);
