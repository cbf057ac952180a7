// The networks' names, families, symbols and ids. src/services/networks/evmChains.ts adds the URLs,
// which differ from build to build.

export const NORVIX_MAINNET_CHAIN_NAME = 'norvix';
export const NORVIX_TESTNET_CHAIN_NAME = 'norvix-test';
export const TAVRO_MAINNET_CHAIN_NAME = 'tavro';
export const TAVRO_TESTNET_CHAIN_NAME = 'tavro-test';
export const TAVROL2_MAINNET_CHAIN_NAME = 'tavrol2';
export const TAVROL2_TESTNET_CHAIN_NAME = 'tavrol2-test';
export const ETH_MAINNET_NAME = 'ethereum';
export const SEPOLIA_CHAIN_NAME = 'sepolia';
export const OPTIMISM_CHAIN_NAME = 'optimism';
export const OPTIMISM_TESTNET_CHAIN_NAME = 'optimism-sepolia';

export const allChainsDict = {
  NORVIX_MAINNET_CHAIN_NAME,
  NORVIX_TESTNET_CHAIN_NAME,
  TAVRO_MAINNET_CHAIN_NAME,
  TAVRO_TESTNET_CHAIN_NAME,
  ETH_MAINNET_NAME,
  SEPOLIA_CHAIN_NAME,
  TAVROL2_MAINNET_CHAIN_NAME,
  TAVROL2_TESTNET_CHAIN_NAME,
  OPTIMISM_CHAIN_NAME,
  OPTIMISM_TESTNET_CHAIN_NAME,
} as const;

/** The id of a network, under which it is saved and listed in every table. */
export type ChainName = (typeof allChainsDict)[keyof typeof allChainsDict];

export type NorvixChainName = 'norvix' | 'norvix-test';
export type TavroChainName = 'tavro' | 'tavro-test';
export type EvmChainName = Exclude<ChainName, NorvixChainName | TavroChainName>;

export const NORVIX_MAINNET_DISPLAY_NAME = 'NVX Network';
export const NORVIX_TESTNET_DISPLAY_NAME = 'NVX Network Testnet';
export const TAVRO_MAINNET_DISPLAY_NAME = 'Tavro';
export const TAVRO_TESTNET_DISPLAY_NAME = 'Tavro Testnet';
export const TAVROL2_MAINNET_DISPLAY_NAME = 'Tavro L2';
export const TAVROL2_TESTNET_DISPLAY_NAME = 'Tavro L2 Testnet';
export const ETH_MAINNET_DISPLAY_NAME = 'Ethereum';
export const SEPOLIA_CHAIN_DISPLAY_NAME = 'Sepolia ETH';
export const OPTIMISM_DISPLAY_NAME = 'Optimism';
export const OPTIMISM_TESTNET_DISPLAY_NAME = 'Sepolia OP';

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
export const TAVRO_L2_CHAINS: readonly ChainName[] = [
  TAVROL2_MAINNET_CHAIN_NAME,
  TAVROL2_TESTNET_CHAIN_NAME,
];
export const EVM_CHAINS: readonly ChainName[] = [
  ETH_MAINNET_NAME,
  SEPOLIA_CHAIN_NAME,
  TAVROL2_MAINNET_CHAIN_NAME,
  TAVROL2_TESTNET_CHAIN_NAME,
  OPTIMISM_CHAIN_NAME,
  OPTIMISM_TESTNET_CHAIN_NAME,
];
export const TEST_CHAINS: readonly ChainName[] = [
  NORVIX_TESTNET_CHAIN_NAME,
  TAVRO_TESTNET_CHAIN_NAME,
  TAVROL2_TESTNET_CHAIN_NAME,
  SEPOLIA_CHAIN_NAME,
  OPTIMISM_TESTNET_CHAIN_NAME,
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
  { key: TAVROL2_MAINNET_CHAIN_NAME, value: TAVROL2_MAINNET_DISPLAY_NAME },
  { key: TAVROL2_TESTNET_CHAIN_NAME, value: TAVROL2_TESTNET_DISPLAY_NAME },
  { key: ETH_MAINNET_NAME, value: ETH_MAINNET_DISPLAY_NAME },
  { key: SEPOLIA_CHAIN_NAME, value: SEPOLIA_CHAIN_DISPLAY_NAME },
  { key: OPTIMISM_CHAIN_NAME, value: OPTIMISM_DISPLAY_NAME },
  { key: OPTIMISM_TESTNET_CHAIN_NAME, value: OPTIMISM_TESTNET_DISPLAY_NAME },
];

// Every EVM network belongs to exactly one of these two records.
export const EVM_MAINNET_CHAINS: Readonly<Partial<Record<ChainName, string>>> = {
  [ETH_MAINNET_NAME]: ETH_MAINNET_DISPLAY_NAME,
  [TAVROL2_MAINNET_CHAIN_NAME]: TAVROL2_MAINNET_DISPLAY_NAME,
  [OPTIMISM_CHAIN_NAME]: OPTIMISM_DISPLAY_NAME,
};
export const EVM_TESTNET_CHAINS: Readonly<Partial<Record<ChainName, string>>> = {
  [SEPOLIA_CHAIN_NAME]: SEPOLIA_CHAIN_DISPLAY_NAME,
  [TAVROL2_TESTNET_CHAIN_NAME]: TAVROL2_TESTNET_DISPLAY_NAME,
  [OPTIMISM_TESTNET_CHAIN_NAME]: OPTIMISM_TESTNET_DISPLAY_NAME,
};

export const ETH_MAINNET_EVM_CHAIN_ID = '1';
export const SEPOLIA_EVM_CHAIN_ID = '11155111';
export const TAVROL2_MAINNET_EVM_CHAIN_ID = '1750';
export const TAVROL2_TESTNET_EVM_CHAIN_ID = '1740';
export const OPTIMISM_EVM_CHAIN_ID = '10';
export const OPTIMISM_TESTNET_EVM_CHAIN_ID = '11155420';
/** The id of the Tavro network's C-Chain. The next constant is that of the test network. */
export const TAVRO_MAINNET_EVM_CHAIN_ID = '381931';
export const TAVRO_TESTNET_EVM_CHAIN_ID = '381932';

export const EVM_CHAIN_IDs: Readonly<Record<EvmChainName, string>> = {
  [ETH_MAINNET_NAME]: ETH_MAINNET_EVM_CHAIN_ID,
  [SEPOLIA_CHAIN_NAME]: SEPOLIA_EVM_CHAIN_ID,
  [TAVROL2_MAINNET_CHAIN_NAME]: TAVROL2_MAINNET_EVM_CHAIN_ID,
  [TAVROL2_TESTNET_CHAIN_NAME]: TAVROL2_TESTNET_EVM_CHAIN_ID,
  [OPTIMISM_CHAIN_NAME]: OPTIMISM_EVM_CHAIN_ID,
  [OPTIMISM_TESTNET_CHAIN_NAME]: OPTIMISM_TESTNET_EVM_CHAIN_ID,
};

export const NVX_SYMBOL = 'NVX';
export const BRIM_SYMBOL = 'BRIM';
export const QOR_SYMBOL = 'QOR';
export const TAVRO_SYMBOL = 'TAVRO';
export const TAVRO_DAO_SYMBOL = 'ZRD';
export const ETHEREUM_SYMBOL = 'ETH';
export const SEPOLIA_SYMBOL = 'SETH';
export const OPTIMISM_TESTNET_SYMBOL = 'OETH';

/** The decimals of TAVRO on the X-Chain and the P-Chain. */
export const TAVRO_TOKEN_PRECISION = 9;

export const EVM_TOKENS_SYMBOLS: Readonly<Record<EvmChainName, string>> = {
  [ETH_MAINNET_NAME]: ETHEREUM_SYMBOL,
  [SEPOLIA_CHAIN_NAME]: SEPOLIA_SYMBOL,
  [TAVROL2_MAINNET_CHAIN_NAME]: ETHEREUM_SYMBOL,
  [TAVROL2_TESTNET_CHAIN_NAME]: ETHEREUM_SYMBOL,
  [OPTIMISM_CHAIN_NAME]: ETHEREUM_SYMBOL,
  [OPTIMISM_TESTNET_CHAIN_NAME]: OPTIMISM_TESTNET_SYMBOL,
};

export const EVM_TOKENS_PRECISIONS: Readonly<Record<EvmChainName, number>> = {
  [ETH_MAINNET_NAME]: 18,
  [SEPOLIA_CHAIN_NAME]: 18,
  [TAVROL2_MAINNET_CHAIN_NAME]: 18,
  [TAVROL2_TESTNET_CHAIN_NAME]: 18,
  [OPTIMISM_CHAIN_NAME]: 18,
  [OPTIMISM_TESTNET_CHAIN_NAME]: 18,
};

/** The property of the push profile that lists the user's accounts on the network. */
export const EVM_CLEVERTAP_PROFILE_ACCOUNTS_KEY: Readonly<Record<EvmChainName, string>> = {
  [ETH_MAINNET_NAME]: 'ethereum-accounts',
  [SEPOLIA_CHAIN_NAME]: 'sepolia-accounts',
  [TAVROL2_MAINNET_CHAIN_NAME]: 'tavrol2-accounts',
  [TAVROL2_TESTNET_CHAIN_NAME]: 'tavrol2-test-accounts',
  [OPTIMISM_CHAIN_NAME]: 'optimism-accounts',
  [OPTIMISM_TESTNET_CHAIN_NAME]: 'optimism-sepolia-accounts',
};

export interface EvmChainConfig {
  name: EvmChainName;
  /** The display name of the network. */
  label: string;
  /** The name of the native token. */
  token: string;
  symbol: string;
  chainId: number;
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
