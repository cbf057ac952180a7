import { builtWhenRead } from './builtWhenRead';
import { type ChainSettings, chainSettings } from './chainSettings';
import type { HistoryType } from './historyTypes';

export interface ProviderEndpoint {
  chainId: string;
  port: number;
  protocol: string;
  host: string;
  httpEndpoint: string;
  blockchain: string;
}

/** One network of the EOSIO family. */
export interface NetworkConstants {
  CHAIN: string;
  DISPLAY_CHAIN: string;
  DOMAIN_TITLE: string;
  CHAIN_ID: string;
  /** The date of the chain's first block, "YYYY-MM-DD". */
  CHAIN_START_DATE: string | undefined;
  CORE_SYMBOL: string;
  CORE_PRECISION: number;
  /** The prefix of public keys in their legacy format. */
  KEY_PREFIX: string;
  /** The nodes in order of preference. */
  DEFAULT_ENDPOINTS: string[];
  /** The nodes with the history of accounts. */
  ACTIONS_ENDPOINTS: string[];
  /** The nodes that can find a transaction by its id. */
  TRANSACTIONS_ENDPOINTS: string[];
  /** A list with only the first of `ACTIONS_ENDPOINTS`. */
  PROVIDER_ENDPOINTS: ProviderEndpoint[];
  /** The URL of the explorer's API for this network. */
  API_URL: string;
  /** History services in order of preference. */
  HISTORY_TYPES: HistoryType[];
  HYPERION_URL?: string;
  /** The history indexers from which the app chooses. `HYPERION_URL` is the first of them. */
  HYPERION_ENDPOINTS?: string[];
  LIGHT_API?: string;
  DEX_URL?: string;
  ATOMICASSETS_API?: string;
  SIMPLEASSETS_API?: string;
  /** The URL of a directory of accounts that vote for others. */
  ALOHA_PROXY_URL?: string;
  /** The explorer's own account that votes for others. */
  SOVEK_PROXY?: string;
  /** The FIO address that FIO actions contain as `tpid`, the provider of the wallet. */
  FIO_FEES_ACCOUNT?: string;
  /** The beginning of the names of system accounts, if it is not "eosio". */
  SYSTEM_DOMAIN?: string;
  MAX_VOTES?: number;
  VOTING_ENABLED?: true;
  NFTS_ENABLED?: true;
  REX_ENABLED?: true;
  SUPPORTS_RENTBW?: true;
  SUPPORTS_FREE_CPU?: true;
  DISABLE_MEMO?: true;
}

export type NetworkKey =
  | 'eos'
  | 'wax'
  | 'norvix'
  | 'local'
  | 'jungle'
  | 'jungle3'
  | 'kylin'
  | 'fio'
  | 'eos-test'
  | 'norvix-test'
  | 'wax-test'
  | 'fio-test';

export type NetworkTable = Record<NetworkKey, NetworkConstants>;

interface Endpoints {
  nodes: string[];
  actionNodes?: string[];
  transactionNodes?: string[];
}

type OwnConstants = Omit<
  NetworkConstants,
  | 'CHAIN'
  | 'API_URL'
  | 'DEFAULT_ENDPOINTS'
  | 'ACTIONS_ENDPOINTS'
  | 'TRANSACTIONS_ENDPOINTS'
  | 'PROVIDER_ENDPOINTS'
>;

export function generateProviderEndpoints(
  chainId: string,
  endpoints: string[],
): ProviderEndpoint[] {
  const [httpEndpoint = ''] = endpoints;
  const host = httpEndpoint.replace(/^https?:\/\//, '');
  return [{ chainId, port: 443, protocol: 'https', host, httpEndpoint, blockchain: 'eos' }];
}

function network(
  key: NetworkKey,
  { nodes, actionNodes = nodes, transactionNodes = nodes }: Endpoints,
  own: OwnConstants,
): NetworkConstants {
  return {
    CHAIN: key,
    API_URL: `${chainSettings().explorerApi}/${key}`,
    DEFAULT_ENDPOINTS: nodes,
    ACTIONS_ENDPOINTS: actionNodes,
    TRANSACTIONS_ENDPOINTS: transactionNodes,
    PROVIDER_ENDPOINTS: generateProviderEndpoints(own.CHAIN_ID, actionNodes),
    ...own,
  };
}

function norvix(
  key: 'norvix' | 'norvix-test',
  own: Pick<
    NetworkConstants,
    'DISPLAY_CHAIN' | 'DOMAIN_TITLE' | 'CHAIN_START_DATE' | 'HISTORY_TYPES' | 'NFTS_ENABLED'
  >,
): NetworkConstants {
  const services = chainSettings().norvix[key];
  return network(key, services, {
    CHAIN_ID: services.chainId,
    CORE_SYMBOL: 'NVX',
    CORE_PRECISION: 4,
    KEY_PREFIX: 'EOS',
    HYPERION_URL: services.hyperion[0],
    HYPERION_ENDPOINTS: services.hyperion,
    LIGHT_API: services.lightApi,
    DEX_URL: services.dexApi,
    ATOMICASSETS_API: services.atomicAssets,
    VOTING_ENABLED: true,
    MAX_VOTES: 4,
    ...own,
  });
}

const eosio = (): ChainSettings['eosio'] => chainSettings().eosio;

/** The networks of the EOSIO family. The wallet itself uses only the two Norvix networks. */
export const chainToNetworkConstantsMap = builtWhenRead<NetworkTable>({
  eos: () => ({
    ...network('eos', eosio().eos, {
      DISPLAY_CHAIN: 'EOS',
      DOMAIN_TITLE: `EOS ${eosio().explorerTitle}`,
      CHAIN_ID: 'aca376f206b8fc25a6ed44dbdc66547c36c6c33e3a119ffbeaef943642f0e906',
      CHAIN_START_DATE: '2018-06-08',
      CORE_SYMBOL: 'EOS',
      CORE_PRECISION: 4,
      KEY_PREFIX: 'EOS',
      HISTORY_TYPES: ['native', 'hyperion'],
      HYPERION_URL: eosio().eos.hyperion,
      LIGHT_API: eosio().eos.lightApi,
      ATOMICASSETS_API: eosio().eos.atomicAssets,
      SIMPLEASSETS_API: eosio().eos.simpleAssets,
      ALOHA_PROXY_URL: `${eosio().proxyDirectory}/vote/proxy`,
      SOVEK_PROXY: 'sovekioproxy',
      VOTING_ENABLED: true,
      NFTS_ENABLED: true,
      REX_ENABLED: true,
      SUPPORTS_RENTBW: true,
      SUPPORTS_FREE_CPU: true,
    }),
    // Unlike the URLs for the other networks, this one does not end in the network's name.
    API_URL: chainSettings().explorerApi,
  }),

  wax: () =>
    network('wax', eosio().wax, {
      DISPLAY_CHAIN: 'WAX',
      DOMAIN_TITLE: `WAX | ${eosio().explorerTitle}`,
      CHAIN_ID: '1064487b3cd1a897ce03ae5b6a865651747e2e152090f99c1d19d44e01aea5a4',
      CHAIN_START_DATE: '2019-06-24',
      CORE_SYMBOL: 'WAX',
      CORE_PRECISION: 8,
      KEY_PREFIX: 'EOS',
      HISTORY_TYPES: ['native', 'hyperion'],
      HYPERION_URL: eosio().wax.hyperion,
      LIGHT_API: eosio().wax.lightApi,
      ATOMICASSETS_API: eosio().wax.atomicAssets,
      SIMPLEASSETS_API: eosio().wax.simpleAssets,
      ALOHA_PROXY_URL: `${eosio().proxyDirectory}/vote/proxy/waxmain`,
      SOVEK_PROXY: 'sovekioproxy',
      VOTING_ENABLED: true,
      NFTS_ENABLED: true,
    }),

  norvix: () =>
    norvix('norvix', {
      DISPLAY_CHAIN: 'NVX Network',
      DOMAIN_TITLE: 'NVX Network Explorer',
      CHAIN_START_DATE: '2020-04-22',
      HISTORY_TYPES: ['native', 'hyperion', 'dex'],
      NFTS_ENABLED: true,
    }),

  local: () => ({
    CHAIN: 'local',
    DISPLAY_CHAIN: 'Local',
    DOMAIN_TITLE: `Local ${eosio().explorerTitle}`,
    CHAIN_ID: '',
    CHAIN_START_DATE: undefined,
    CORE_SYMBOL: 'EOS',
    CORE_PRECISION: 4,
    KEY_PREFIX: 'EOS',
    DEFAULT_ENDPOINTS: [],
    ACTIONS_ENDPOINTS: [],
    TRANSACTIONS_ENDPOINTS: [],
    PROVIDER_ENDPOINTS: [],
    API_URL: '',
    HISTORY_TYPES: ['native'],
    VOTING_ENABLED: true,
  }),

  jungle: () =>
    network('jungle', eosio().jungle, {
      DISPLAY_CHAIN: 'Jungle',
      DOMAIN_TITLE: `Jungle ${eosio().explorerTitle}`,
      CHAIN_ID: 'e70aaab8997e1dfce58fbfac80cbbb8fecec7b99cf982a9444273cbc64c41473',
      CHAIN_START_DATE: '2018-11-23',
      CORE_SYMBOL: 'EOS',
      CORE_PRECISION: 4,
      KEY_PREFIX: 'EOS',
      HISTORY_TYPES: ['hyperion', 'native'],
      HYPERION_URL: eosio().jungle.hyperion,
      LIGHT_API: eosio().jungle.lightApi,
      SOVEK_PROXY: 'sovekpartner',
      VOTING_ENABLED: true,
      NFTS_ENABLED: true,
      REX_ENABLED: true,
    }),

  jungle3: () =>
    network('jungle3', eosio().jungle3, {
      DISPLAY_CHAIN: 'Jungle 3',
      DOMAIN_TITLE: `Jungle 3 ${eosio().explorerTitle}`,
      CHAIN_ID: '2a02a0053e5a8cf73a56ba0fda11e4d92e0238a4a2aa74fccf46d5a910746840',
      CHAIN_START_DATE: '2020-02-19',
      CORE_SYMBOL: 'EOS',
      CORE_PRECISION: 4,
      KEY_PREFIX: 'EOS',
      HISTORY_TYPES: ['hyperion'],
      HYPERION_URL: eosio().jungle3.hyperion,
      VOTING_ENABLED: true,
      REX_ENABLED: true,
      SUPPORTS_RENTBW: true,
    }),

  kylin: () =>
    network('kylin', eosio().kylin, {
      DISPLAY_CHAIN: 'Kylin',
      DOMAIN_TITLE: `Kylin ${eosio().explorerTitle}`,
      CHAIN_ID: '5fff1dae8dc8e2fc4d5b23b2c7665c97f9e9d8edf2b6485a86ba311c25639191',
      CHAIN_START_DATE: '2018-07-10',
      CORE_SYMBOL: 'EOS',
      CORE_PRECISION: 4,
      KEY_PREFIX: 'EOS',
      HISTORY_TYPES: ['hyperion', 'native'],
      HYPERION_URL: eosio().kylin.hyperion,
      SOVEK_PROXY: 'sovekpartner',
      VOTING_ENABLED: true,
      SUPPORTS_RENTBW: true,
    }),

  fio: () =>
    network('fio', eosio().fio, {
      DISPLAY_CHAIN: 'FIO',
      DOMAIN_TITLE: `FIO ${eosio().explorerTitle}`,
      CHAIN_ID: '21dcae42c0182200e93f954a074011f9048a7624c6fe81d3c9541a614a88bd1c',
      CHAIN_START_DATE: '2020-03-24',
      CORE_SYMBOL: 'FIO',
      CORE_PRECISION: 9,
      KEY_PREFIX: 'FIO',
      HISTORY_TYPES: ['native', 'hyperion'],
      HYPERION_URL: eosio().fio.hyperion,
      ALOHA_PROXY_URL: `${eosio().proxyDirectory}/vote/proxy/fiomain`,
      FIO_FEES_ACCOUNT: 'fees@sovek',
      VOTING_ENABLED: true,
      DISABLE_MEMO: true,
    }),

  'eos-test': () =>
    network(
      'eos-test',
      { nodes: [`${chainSettings().explorerApi}/eos-test-node`] },
      {
        DISPLAY_CHAIN: 'EOSIO Test',
        DOMAIN_TITLE: eosio().explorerTitle,
        CHAIN_ID: eosio()['eos-test'].chainId,
        CHAIN_START_DATE: '2020-01-14',
        CORE_SYMBOL: 'TNT',
        CORE_PRECISION: 4,
        KEY_PREFIX: 'EOS',
        HISTORY_TYPES: ['native'],
      },
    ),

  'norvix-test': () =>
    norvix('norvix-test', {
      DISPLAY_CHAIN: 'NVX Network-T',
      DOMAIN_TITLE: 'NVX Network Testnet',
      CHAIN_START_DATE: '2020-04-03',
      HISTORY_TYPES: ['dex', 'hyperion'],
    }),

  'wax-test': () =>
    network('wax-test', eosio()['wax-test'], {
      DISPLAY_CHAIN: 'WAX-T',
      DOMAIN_TITLE: `WAX Testnet ${eosio().explorerTitle}`,
      CHAIN_ID: 'f16b1833c747c43682f4386fca9cbb327929334a762755ebec17f6f23c9b8a12',
      CHAIN_START_DATE: '2019-12-05',
      CORE_SYMBOL: 'WAX',
      CORE_PRECISION: 8,
      KEY_PREFIX: 'EOS',
      HISTORY_TYPES: ['native', 'hyperion'],
      HYPERION_URL: eosio()['wax-test'].hyperion,
      LIGHT_API: eosio()['wax-test'].lightApi,
      ATOMICASSETS_API: eosio()['wax-test'].atomicAssets,
    }),

  'fio-test': () =>
    network('fio-test', eosio()['fio-test'], {
      DISPLAY_CHAIN: 'FIO Test',
      DOMAIN_TITLE: `FIO Test ${eosio().explorerTitle}`,
      CHAIN_ID: 'b20901380af44ef59c5918439a1f9a41d83669020319a80574b804a5f95cbd7e',
      CHAIN_START_DATE: '2020-03-10',
      CORE_SYMBOL: 'FIO',
      CORE_PRECISION: 9,
      KEY_PREFIX: 'FIO',
      HISTORY_TYPES: ['native', 'hyperion'],
      HYPERION_URL: eosio()['fio-test'].hyperion,
      VOTING_ENABLED: true,
      DISABLE_MEMO: true,
    }),
});

/** Returns the constants of a network, or undefined for an unknown name. */
export function networkConstants(key: string): NetworkConstants | undefined {
  return Object.hasOwn(chainToNetworkConstantsMap, key)
    ? chainToNetworkConstantsMap[key as NetworkKey]
    : undefined;
}
