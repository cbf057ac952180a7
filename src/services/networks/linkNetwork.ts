import { settings } from '@/settings/settings';
import { appService } from '../appService';
import { isNorvixChain } from './chainFamilies';

/**
 * Returns the scheme and the chain id of signing links for the current network, or undefined on
 * Tavro and EVM networks.
 */
export function linkNetwork(): { scheme: string; chainId: string } | undefined {
  const { chainName } = appService.wallet;
  const scheme = appService.constants.NORVIX_SCHEME;
  if (!scheme || !isNorvixChain(chainName)) return undefined;
  return { scheme, chainId: settings.norvix[chainName].chainId };
}
