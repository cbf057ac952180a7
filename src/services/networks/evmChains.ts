/*
 * Builds the configuration of each EVM network once, when the module is loaded, by joining the
 * fixed facts in `evmNetworks` with the addresses in the settings.
 */
import { settings } from '@/settings/settings';
import {
  EVM_CHAINS,
  type EvmChainConfig,
  type EvmChainName,
  NORVIX_MAINNET_CHAIN_NAME,
  NORVIX_TESTNET_CHAIN_NAME,
} from '@/types/chains';
import { evmNetworks } from '@/types/evmNetworks';

/** The networks that the app can start with, and the app's id at the WalletConnect relay. */
export const config = {
  defaultChainName: NORVIX_MAINNET_CHAIN_NAME,
  testChainName: NORVIX_TESTNET_CHAIN_NAME,
  wcProjectId: settings.walletConnect.projectId,
} as const;

/**
 * With `needsProviderKey` the provider's URL gets "/v3/" and the shared key appended, otherwise it
 * is used as it is.
 */
function configOf(name: EvmChainName): EvmChainConfig {
  const { label, coin, symbol, chainId, hasDataFee, needsProviderKey } = evmNetworks[name];
  const { provider, explorer } = settings.evm[name];
  return {
    name,
    label,
    token: coin,
    symbol,
    chainId: Number(chainId),
    hasDataFee,
    providerUrl: needsProviderKey ? `${provider}/v3/${settings.evm.providerKey}` : provider,
    apiUrl: `${explorer}/api/v2`,
    explorerUrl: explorer,
  };
}

/**
 * The cast is needed because `Object.fromEntries` loses the key type.
 */
export const EVM_CHAINS_CONFIGS = Object.fromEntries(
  EVM_CHAINS.map((name) => [name, configOf(name)]),
) as Readonly<Record<EvmChainName, EvmChainConfig>>;
