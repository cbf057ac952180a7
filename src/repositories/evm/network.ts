import { appService } from '@/services/appService';
import { isEVMChain } from '@/services/networks/chainFamilies';
import { EVM_CHAINS_CONFIGS } from '@/services/networks/evmChains';
import type { EvmChainConfig } from '@/types/chains';

/** Returns the selected EVM network. */
export function currentNetwork(): EvmChainConfig {
  const { chainName } = appService.wallet;
  if (!isEVMChain(chainName)) throw new Error(`${chainName} is not an EVM network`);
  return EVM_CHAINS_CONFIGS[chainName];
}

export const explorerUrlOf = (address: string, path: string): string =>
  `${currentNetwork().apiUrl}/addresses/${address}/${path}`;
