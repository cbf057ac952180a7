import { settings } from '@/settings/settings';
import {
  EVM_CHAIN_IDs,
  EVM_MAINNET_CHAINS,
  EVM_TESTNET_CHAINS,
  EVM_TOKENS_SYMBOLS,
  type EvmChainConfig,
  type EvmChainName,
  NORVIX_MAINNET_CHAIN_NAME,
  NORVIX_TESTNET_CHAIN_NAME,
} from '@/types/chains';
import * as endpoints from './endpoints';

/** The networks that the app can start with, and the app's id at the WalletConnect relay. */
export const config = {
  defaultChainName: NORVIX_MAINNET_CHAIN_NAME,
  testChainName: NORVIX_TESTNET_CHAIN_NAME,
  wcProjectId: settings.walletConnect.projectId,
} as const;

const chain = (
  name: EvmChainName,
  token: string,
  urls: Pick<EvmChainConfig, 'providerUrl' | 'apiUrl' | 'explorerUrl'>,
): EvmChainConfig => ({
  name,
  label: EVM_MAINNET_CHAINS[name] ?? EVM_TESTNET_CHAINS[name] ?? name,
  token,
  symbol: EVM_TOKENS_SYMBOLS[name],
  chainId: Number(EVM_CHAIN_IDs[name]),
  ...urls,
});

export const EVM_CHAINS_CONFIGS: Readonly<Record<EvmChainName, EvmChainConfig>> = {
  ethereum: chain('ethereum', 'Ethereum', {
    providerUrl: endpoints.ETH_PROVIDER_URL,
    apiUrl: endpoints.ETH_API_EXPLORER_URL,
    explorerUrl: endpoints.ETH_EXPLORER_URL,
  }),
  sepolia: chain('sepolia', 'Sepolia ETH', {
    providerUrl: endpoints.SEPOLIA_PROVIDER_URL,
    apiUrl: endpoints.SEPOLIA_API_EXPLORER_URL,
    explorerUrl: endpoints.SEPOLIA_EXPLORER_URL,
  }),
  tavrol2: chain('tavrol2', 'Ethereum', {
    providerUrl: endpoints.TAVROL2_MAINNET_PROVIDER_URL,
    apiUrl: endpoints.TAVROL2_MAINNET_API_EXPLORER_URL,
    explorerUrl: endpoints.TAVROL2_MAINNET_EXPLORER_URL,
  }),
  'tavrol2-test': chain('tavrol2-test', 'Ethereum', {
    providerUrl: endpoints.TAVROL2_TESTNET_PROVIDER_URL,
    apiUrl: endpoints.TAVROL2_TESTNET_API_EXPLORER_URL,
    explorerUrl: endpoints.TAVROL2_TESTNET_EXPLORER_URL,
  }),
  optimism: chain('optimism', 'Ethereum', {
    providerUrl: endpoints.OPTIMISM_PROVIDER_URL,
    apiUrl: endpoints.OPTIMISM_API_EXPLORER_URL,
    explorerUrl: endpoints.OPTIMISM_MAINNET_EXPLORER_URL,
  }),
  'optimism-sepolia': chain('optimism-sepolia', 'Sepolia OP', {
    providerUrl: endpoints.OPTIMISM_SEPOLIA_PROVIDER_URL,
    apiUrl: endpoints.OPTIMISM_SEPOLIA_API_EXPLORER_URL,
    explorerUrl: endpoints.OPTIMISM_TESTNET_EXPLORER_URL,
  }),
};
