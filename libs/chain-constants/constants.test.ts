/*
 * Checks how a `Constants` instance takes its fields from the network, contract and common tables,
 * then checks those tables, the explorer's list and the login wallet ids directly. The tests that
 * need an instance get it from `initialized` or construct their own, and compare its fields with
 * the sandbox settings. The settings are module state that the tables read late, so they must be
 * set before a test reads a URL.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import settings from '../../settings/sandbox.json';
import { setChainSettings } from './chainSettings';
import { clientNetworkConstants } from './clientNetworks';
import { Constants } from './constants';
import { DEFAULT_SYMBOL, getContractConstants } from './contracts';
import { chainInfo } from './explorerChains';
import { historyTypesFeatures } from './historyTypes';
import * as loginWallets from './loginWallets';
import { chainToNetworkConstantsMap } from './networks';

// One test below replaces `explorerApi`, so this also restores the sandbox values for the next
// test.
beforeEach(() => setChainSettings(settings));

/**
 * Selects all the names in turn on one instance, so fields left over from an earlier network stay
 * visible.
 */
function initialized(...chainNames: (string | undefined)[]): Constants {
  const constants = new Constants();
  for (const name of chainNames) constants.initialize(name);
  return constants;
}

describe('Constants', () => {
  it('selects each Norvix network with its own services', () => {
    const main = settings.norvix.norvix;
    const test = settings.norvix['norvix-test'];
    // `toMatchObject` ignores other fields, but arrays must agree in length and order: exactly one
    // provider endpoint, made from the first action node.
    expect(initialized('norvix')).toMatchObject({
      CHAIN: 'norvix',
      CHAIN_ID: main.chainId,
      HISTORY_TYPES: ['native', 'hyperion', 'dex'],
      DEFAULT_ENDPOINTS: main.nodes,
      PROVIDER_ENDPOINTS: [{ chainId: main.chainId, httpEndpoint: main.actionNodes[0] }],
      EOSIO_TOKEN: 'eosio.token',
      ESR_PROTOCOL: 'norvix',
      TAVRO_NORVIX_ENDPOINT: main.identity,
      WRAP_SERVER_URL: `${settings.explorerApi}/norvix-wrap-public2`,
    });
    expect(initialized('norvix-test')).toMatchObject({
      CHAIN: 'norvix-test',
      CHAIN_ID: test.chainId,
      HISTORY_TYPES: ['dex', 'hyperion'],
      ESR_PROTOCOL: 'norvix-dev',
      TAVRO_NORVIX_ENDPOINT: test.identity,
      WRAP_SERVER_URL: `${settings.explorerApi}/norvix-wrap-testnet-public2`,
    });
  });

  // "constructor" would be found in a plain object through its prototype, so the lookup must not
  // accept inherited keys.
  it.each([['tavro'], [''], [undefined], ['constructor']])(
    'selects "eos" for a name that it does not know: %j',
    (name) => {
      expect(initialized(name)).toMatchObject({
        CHAIN: 'eos',
        CORE_SYMBOL: DEFAULT_SYMBOL,
        ESR_PROTOCOL: 'norvix-dev',
      });
    },
  );

  it('keeps a field that the next network omits, and clears one that it sets to undefined', () => {
    // `Object.assign` copies only the keys that a network has, so `true` from "norvix" survives
    // the switch.
    expect(initialized('norvix', 'norvix-test').NFTS_ENABLED).toBe(true);
    expect(initialized('norvix-test').NFTS_ENABLED).toBeUndefined();

    const constants = initialized('eos');
    expect(constants.PROXY_INFO_ACCOUNT).toBe('regproxyinfo');
    constants.initialize('norvix');
    // Here the key exists with the value undefined, which `Object.assign` does copy, over
    // "regproxyinfo".
    expect(constants.PROXY_INFO_ACCOUNT).toBeUndefined();
    expect(constants.REX_ENABLED).toBe(true);
  });

  it('setNetwork throws for an unknown network and changes no field', () => {
    const constants = initialized('norvix');
    // A copy is needed, because `setNetwork` changes the instance in place.
    const before = { ...constants };
    expect(() => constants.setNetwork('tavro')).toThrow('tavro');
    expect({ ...constants }).toEqual(before);
  });

  it('leaves out the first FIO node for a client that is created with `new ApiClass("fio")`', () => {
    const constants = new Constants(clientNetworkConstants);
    constants.initialize('fio');
    const [, ...rest] = settings.eosio.fio.nodes;
    expect(constants).toMatchObject({
      ACTIONS_ENDPOINTS: rest,
      PROVIDER_ENDPOINTS: [{ httpEndpoint: rest[0] }],
      EOSIO_TOKEN: 'fio.token',
    });
  });
});

it('the table of networks contains URLs that are set after it was loaded', () => {
  setChainSettings({ ...settings, explorerApi: 'https://explorer.example' });
  expect(chainToNetworkConstantsMap.wax.API_URL).toBe('https://explorer.example/wax');
});

it('names of system accounts begin with the system domain, and some other names depend on the network', () => {
  expect(getContractConstants('wax', 'sys')).toMatchObject({
    EOSIO: 'sys',
    EOSIO_TOKEN: 'sys.token',
    ACCOUNT_INFO: 'account.info',
    PROXY_INFO_ACCOUNT: 'regproxyinfo',
  });
  // "bos-test" contains "bos", which is enough for "newact", but the proxy account needs the exact
  // name.
  expect(getContractConstants('bos-test')).toMatchObject({
    NEWACCOUNT_NAME_PARAM: 'newact',
    PROXY_INFO_ACCOUNT: undefined,
  });
});

// `Object.keys` runs while tests are collected, before `beforeEach`, so no entry may be read here.
it.each(Object.keys(chainInfo) as (keyof typeof chainInfo)[])(
  'the explorer lists %s, for which there are constants and history services',
  (key) => {
    const { CHAIN, HISTORY_TYPES } = initialized(key);
    const { value, testnet = false } = chainInfo[key];
    // An unknown key would fall back to "eos" and fail the comparison with `CHAIN`.
    expect([CHAIN, chainInfo[key].key, URL.canParse(value)]).toEqual([key, key, true]);
    expect(testnet).toBe(!['norvix', 'eos', 'wax', 'fio'].includes(key));
    expect(HISTORY_TYPES.map((type) => historyTypesFeatures[type].name)).toEqual(HISTORY_TYPES);
  },
);

it('each wallet for logging in has its own id', () => {
  // A set drops duplicates, so two wallets sharing an id would make it smaller than the number of
  // exports.
  expect(new Set(Object.values(loginWallets)).size).toBe(Object.keys(loginWallets).length);
});
