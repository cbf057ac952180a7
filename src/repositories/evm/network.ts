import type { EvmWallet } from '@libs/evm/evmWallet';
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

/** Returns the wallet's own network. The user may have selected another one since it was opened. */
export function networkOf({ node }: EvmWallet): EvmChainConfig {
  const network = Object.values(EVM_CHAINS_CONFIGS).find(({ chainId }) => chainId === node.chainId);
  if (!network) throw new Error(`No EVM network has the chain id ${node.chainId}`);
  return network;
}

/** Returns a URL of the explorer's API about the wallet's address. */
export const explorerUrlOf = (wallet: EvmWallet, path: string): string =>
  `${networkOf(wallet).apiUrl}/addresses/${wallet.address}/${path}`;
