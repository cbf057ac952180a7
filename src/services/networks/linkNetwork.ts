import { settings } from '@/settings/settings';
import { appService } from '../appService';
import { isNorvixChain } from './chainFamilies';

/** What a signing link must name to be one for the selected network; nothing on Tavro and EVM. */
export function linkNetwork(): { scheme: string; chainId: string } | undefined {
  const { chainName } = appService.wallet;
  const scheme = appService.constants.NORVIX_SCHEME;
  if (!scheme || !isNorvixChain(chainName)) return undefined;
  return { scheme, chainId: settings.norvix[chainName].chainId };
}
