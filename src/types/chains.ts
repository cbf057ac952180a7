import { evmNetworks } from './evmNetworks';

// The names, families, symbols and ids of all networks. src/services/networks/evmChains.ts adds the
// URLs, which differ from build to build.

export const NORVIX_MAINNET_CHAIN_NAME = 'norvix';
export const NORVIX_TESTNET_CHAIN_NAME = 'norvix-test';
export const TAVRO_MAINNET_CHAIN_NAME = 'tavro';
export const TAVRO_TESTNET_CHAIN_NAME = 'tavro-test';

export type NorvixChainName = 'norvix' | 'norvix-test';
export type TavroChainName = 'tavro' | 'tavro-test';
export type EvmChainName = keyof typeof evmNetworks;

/** The id of a network, under which it is saved and listed in every table. */
export type ChainName = NorvixChainName | TavroChainName | EvmChainName;

export const NORVIX_MAINNET_DISPLAY_NAME = 'NVX Network';
export const NORVIX_TESTNET_DISPLAY_NAME = 'NVX Network Testnet';
export const TAVRO_MAINNET_DISPLAY_NAME = 'Tavro';
export const TAVRO_TESTNET_DISPLAY_NAME = 'Tavro Testnet';

/** The families of networks. */
export const EBlockchains = { TAVRO: 'TAVRO', NORVIX: 'NORVIX', EVM: 'EVM' } as const;
export type EBlockchains = (typeof EBlockchains)[keyof typeof EBlockchains];

export const NORVIX_CHAINS: readonly ChainName[] = [
  NORVIX_MAINNET_CHAIN_NAME,
  NORVIX_TESTNET_CHAIN_NAME,
];
export const TAVRO_CHAINS: readonly ChainName[] = [
  TAVRO_MAINNET_CHAIN_NAME,
  TAVRO_TESTNET_CHAIN_NAME,
];
export const TAVRO_L2_CHAINS: readonly EvmChainName[] = ['tavrol2', 'tavrol2-test'];
export const EVM_CHAINS = Object.keys(evmNetworks) as readonly EvmChainName[];
export const PORTFOLIO_EVM_CHAINS = EVM_CHAINS.filter((name) => evmNetworks[name].isInPortfolio);

export const TEST_CHAINS: readonly ChainName[] = [
  NORVIX_TESTNET_CHAIN_NAME,
  TAVRO_TESTNET_CHAIN_NAME,
  ...EVM_CHAINS.filter((name) => evmNetworks[name].isTest),
];

export interface NetworkDictEntry {
  key: ChainName;
  /** The display name, which is unique. */
  value: string;
}

/** The networks in the order in which every screen lists them. */
export const NETWORK_DICT: readonly NetworkDictEntry[] = [
  { key: NORVIX_MAINNET_CHAIN_NAME, value: NORVIX_MAINNET_DISPLAY_NAME },
  { key: NORVIX_TESTNET_CHAIN_NAME, value: NORVIX_TESTNET_DISPLAY_NAME },
  { key: TAVRO_MAINNET_CHAIN_NAME, value: TAVRO_MAINNET_DISPLAY_NAME },
  { key: TAVRO_TESTNET_CHAIN_NAME, value: TAVRO_TESTNET_DISPLAY_NAME },
  ...EVM_CHAINS.map((key) => ({ key, value: evmNetworks[key].label })),
];

const evmLabels = (isTest: boolean): Readonly<Partial<Record<EvmChainName, string>>> =>
  Object.fromEntries(
    EVM_CHAINS.flatMap((name) =>
      evmNetworks[name].isTest === isTest ? [[name, evmNetworks[name].label]] : [],
    ),
  );
export const EVM_MAINNET_CHAINS = evmLabels(false);
export const EVM_TESTNET_CHAINS = evmLabels(true);

const evmTable = <Value>(read: (name: EvmChainName) => Value) =>
  Object.fromEntries(EVM_CHAINS.map((name) => [name, read(name)])) as Readonly<
    Record<EvmChainName, Value>
  >;

export const EVM_CHAIN_IDs = evmTable((name) => evmNetworks[name].chainId);
/** The id of the Tavro network's C-Chain. The next constant is that of the test network. */
export const TAVRO_MAINNET_EVM_CHAIN_ID = '381931';
export const TAVRO_TESTNET_EVM_CHAIN_ID = '381932';

export const NVX_SYMBOL = 'NVX';
export const BRIM_SYMBOL = 'BRIM';
export const QOR_SYMBOL = 'QOR';
export const TAVRO_SYMBOL = 'TAVRO';
export const TAVRO_DAO_SYMBOL = 'ZRD';
export const ETHEREUM_SYMBOL = 'ETH';

/** The decimals of TAVRO on the X-Chain and the P-Chain. */
export const TAVRO_TOKEN_PRECISION = 9;

export const EVM_TOKENS_SYMBOLS = evmTable((name) => evmNetworks[name].symbol);
export const EVM_TOKENS_PRECISIONS = evmTable(() => 18);

/** The property of the push profile that lists the user's accounts on the network. */
export const EVM_CLEVERTAP_PROFILE_ACCOUNTS_KEY = evmTable((name) => `${name}-accounts`);

export interface EvmChainConfig {
  name: EvmChainName;
  /** The display name of the network. */
  label: string;
  /** The name of the native token. */
  token: string;
  symbol: string;
  chainId: number;
  hasDataFee: boolean;
  /** The URL of a node. */
  providerUrl: string;
  /** The URL of the explorer's REST API. */
  apiUrl: string;
  /** The URL of the explorer's website. */
  explorerUrl: string;
}

// These accounts exist on the Norvix networks.
export const EOSIO = 'eosio';
export const EOSIO_NORVIX = 'eosio.norvix';
export const ATOMIC_ASSETS = 'atomicassets';
export const NVX_CONTRACT = 'eosio.token';

// Signing requests have these URI schemes.
export const NORVIX_MAINNET_SCHEME = 'norvix';
export const NORVIX_TESTNET_SCHEME = 'norvix-dev';

/** The key of the Norvix chain in the send and receive flows. It is not a `ChainName`. */
export const NORVIX_CHAIN_NAME = 'Norvix';

export const ETavroChains = { X: 'X', P: 'P', C: 'C' } as const;
export type ETavroChains = (typeof ETavroChains)[keyof typeof ETavroChains];

export const ETavroChainsNames = { X: 'X-Chain', P: 'P-Chain', C: 'C-Chain' } as const;
export type ETavroChainsNames = (typeof ETavroChainsNames)[keyof typeof ETavroChainsNames];
