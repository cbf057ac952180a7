import * as chains from '@/types/chains';
import { EVM_IDENTIFIER } from './protocol';

// A chain id is a decimal string: "10". A chain reference has the namespace in front: "eip155:10".

/**
 * The wallet's networks by their chain ids, in the order in which they are offered to sites: Ethereum is
 * first.
 */
const CHAIN_CANONICAL_NAMES = new Map<string, chains.ChainName>([
  [chains.EVM_CHAIN_IDs.ethereum, 'ethereum'],
  [chains.TAVRO_MAINNET_EVM_CHAIN_ID, chains.TAVRO_MAINNET_CHAIN_NAME],
  [chains.TAVRO_TESTNET_EVM_CHAIN_ID, chains.TAVRO_TESTNET_CHAIN_NAME],
  ...chains.EVM_CHAINS.map((name) => [chains.EVM_CHAIN_IDs[name], name] as const),
]);

export const ALL_SUPPORTED_CHAIN_IDS = [...CHAIN_CANONICAL_NAMES.keys()];

const CHAIN_DISPLAY_NAMES = [...CHAIN_CANONICAL_NAMES].map(
  ([id, name]) => [id, chains.NETWORK_DICT.find(({ key }) => key === name)?.value ?? name] as const,
);

/** Display names of chains that sites often request, and of the wallet's own. */
const CHAIN_NAME_MAPPING = new Map<string, string>([
  ['137', 'Polygon'],
  ['80002', 'Polygon Amoy'],
  ['42161', 'Arbitrum'],
  ['421614', 'Arbitrum Sepolia'],
  ['8453', 'Base'],
  ['84532', 'Base Sepolia'],
  ['56', 'Binance Smart Chain'],
  ['97', 'Binance Smart Chain Testnet'],
  ['43114', 'Avalanche'],
  ['43113', 'Avalanche Fuji Testnet'],
  ['250', 'Fantom'],
  ['4002', 'Fantom Testnet'],
  ['1666600000', 'Harmony'],
  ['1666700000', 'Harmony Testnet'],
  ['42220', 'Celo'],
  ['44787', 'Celo Alfajores'],
  ...CHAIN_DISPLAY_NAMES,
  // This replaces "Sepolia OP", the network's name in the wallet's own lists.
  [chains.EVM_CHAIN_IDs['optimism-sepolia'], 'Optimism Sepolia'],
]);

const PREFIX = `${EVM_IDENTIFIER}:`;

export const prefixChainWithNamespace = (chainId: string): string => PREFIX + chainId;

export const parseChain = (reference: string): string =>
  reference.startsWith(PREFIX) ? reference.slice(PREFIX.length) : reference;

/** Returns NaN for anything but "0x" and digits: `parseInt` would read "0x1zz" as 1, Ethereum. */
export const hexChainIdToNumber = (hex: unknown): number =>
  typeof hex === 'string' && /^0x[0-9a-f]+$/i.test(hex) ? Number(hex) : Number.NaN;

/**
 * Returns the name of the chain with this id or reference, or the argument itself if no name is known.
 */
export const getChainNameById = (chain: string): string =>
  CHAIN_NAME_MAPPING.get(parseChain(chain)) ?? chain;

export const getCanonicalChainName = (chainId: string): chains.ChainName | undefined =>
  CHAIN_CANONICAL_NAMES.get(chainId);
