import { afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import settings from '../../settings/sandbox.json';
import { bintools } from './binTools';
import { Defaults, MainnetAPI, setTavroSettings } from './networkParameters';
import {
  FallbackHRP,
  FallbackNetworkName,
  HRPToNetworkID,
  NetworkIDToHRP,
  NetworkIDToNetworkNames,
  NetworkNameToNetworkID,
  PlatformChainID,
  PrimaryNetworkID,
} from './networks';
import { Tavro } from './tavro';
import { AVAXGWEI, AVAXSTAKECAP, DECIAVAX, GWEI, MICROAVAX, NANOAVAX, ONEAVAX } from './units';

beforeAll(() => setTavroSettings(settings.tavro));

const { networks } = settings.tavro;

describe('network parameters', () => {
  test('each unit is the right number of base units', () => {
    expect([NANOAVAX, MICROAVAX, ONEAVAX, GWEI].map(String)).toEqual([
      '1',
      '1000',
      '1000000000',
      '1000000000',
    ]);
    expect([AVAXGWEI, DECIAVAX, AVAXSTAKECAP].map(Number)).toEqual([1, 1e8, 3e15]);
  });

  test('the main network and the test network have their own staking limits and chain ids', () => {
    const [main, pelko] = [Defaults.network['1'], Defaults.network['5']];
    expect(main?.P.maxSupply.toString()).toBe('720000000000000000');
    expect(main?.P.maxStakingDuration.toNumber()).toBe(31_536_000);
    expect([main?.P.minStake, pelko?.P.minStake].map(String)).toEqual([
      '2000000000000',
      '1000000000',
    ]);
    expect([main?.P.minStakeDuration, pelko?.P.minStakeDuration]).toEqual([1_209_600, 86_400]);
    expect([main?.C.chainID, pelko?.C.chainID, Defaults.network['1337']?.C.chainID]).toEqual([
      381931, 381932, 43112,
    ]);
  });

  test('each chain is found by its letter and by its blockchain id', () => {
    for (const [id, { x, c }] of Object.entries(networks)) {
      const network = Defaults.network[id];
      expect(network?.[x]).toBe(network?.X);
      expect(network?.[PlatformChainID]).toBe(network?.P);
      expect(network?.[c]).toBe(network?.C);
      for (const text of [x, c]) expect(bintools.cb58Decode(text)).toHaveLength(32);
    }
    expect(Defaults.network['3']?.P.blockchainID).toBe('');
    expect(Defaults.network['7']).toBeUndefined();
  });

  test('two networks have the address prefix "custom", which is mapped to one of them', () => {
    expect([NetworkIDToHRP[0], HRPToNetworkID.custom]).toEqual(['custom', 1337]);
  });

  test('each name of a network is mapped to its id', () => {
    expect(Object.keys(NetworkIDToNetworkNames)).toEqual(Object.keys(Defaults.network));
    for (const [id, names] of Object.entries(NetworkIDToNetworkNames)) {
      for (const name of names) expect(NetworkNameToNetworkID[name], name).toBe(Number(id));
    }
    expect(NetworkNameToNetworkID[FallbackNetworkName]).toBe(HRPToNetworkID[FallbackHRP]);
    expect(bintools.cb58Decode(PrimaryNetworkID)).toEqual(new Uint8Array(32));
  });

  test('URLs come from the settings', () => {
    expect(MainnetAPI).toBe(new URL(settings.tavro.main.node).host);
  });
});

describe('the node client', () => {
  const chainsOf = (tavro: Tavro) => [tavro.XChain()?.blockchainID, tavro.CChain()?.blockchainID];

  test.each<[string, ConstructorParameters<typeof Tavro>, number, string, string, string]>([
    ['the main network by default', ['host', 9650], 1, 'tavro', networks[1].x, networks[1].c],
    ['the test network', ['host', 9650, 'http', 5], 5, 'pelko', networks[5].x, networks[5].c],
    [
      'chains given by letter',
      ['host', 1, 'http', 1, 'x', 'C'],
      1,
      'tavro',
      networks[1].x,
      networks[1].c,
    ],
    ['chains given by id', ['host', 1, 'http', 1, 'some', 'other'], 1, 'tavro', 'some', 'other'],
    [
      'an unknown network',
      ['host', 1, 'http', 7],
      7,
      'custom',
      networks[12345].x,
      networks[12345].c,
    ],
    [
      'a negative network id',
      ['host', 1, 'http', -1],
      0,
      'custom',
      networks[12345].x,
      networks[12345].c,
    ],
    [
      'a given prefix',
      ['host', 1, 'http', 1, '', '', 'mine'],
      1,
      'mine',
      networks[1].x,
      networks[1].c,
    ],
  ])('has the right ids and prefix for %s', (_, args, networkID, hrp, x, c) => {
    const tavro = new Tavro(...args);
    expect([tavro.networkID, tavro.hrp, ...chainsOf(tavro)]).toEqual([networkID, hrp, x, c]);
  });

  test.each([
    ['Admin', 'admin'],
    ['Auth', 'auth'],
    ['Health', 'health'],
    ['Index', 'index'],
    ['Info', 'info'],
    ['Metrics', 'metrics'],
    ['NodeKeys', 'keystore'],
    ['XChain', 'bc/X'],
    ['CChain', 'bc/C/avax'],
  ] as const)('has %s at /ext/%s', (accessor, path) => {
    expect(new Tavro()[accessor]()?.basePath).toBe(`/ext/${path}`);
  });

  test('registers no services with `skipRegistration`', () => {
    const tavro = new Tavro('host', 1, 'http', 1, undefined, undefined, undefined, true);
    expect([tavro.PChain(), tavro.NodeKeys()]).toEqual([undefined, undefined]);
  });

  afterEach(() => vi.unstubAllGlobals());

  test('sends requests to the path of the service and throws the errors of the node', async () => {
    const requests: unknown[] = [];
    const responses = [{ result: { height: '7' } }, { error: { message: 'no such block' } }];
    vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
      requests.push([url, JSON.parse(body)]);
      return Response.json(responses[requests.length - 1]);
    });
    const chain = new Tavro('node.example', 9650, 'https').PChain();
    await expect(chain?.callMethod('getHeight')).resolves.toEqual({ height: '7' });
    await expect(chain?.callMethod('getBlock', { id: 1 })).rejects.toThrow('no such block');
    expect(requests[1]).toEqual([
      'https://node.example:9650/ext/bc/P',
      { jsonrpc: '2.0', id: 1, method: 'getBlock', params: { id: 1 } },
    ]);
  });
});
