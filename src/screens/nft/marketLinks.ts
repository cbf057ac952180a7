import { pathPart } from '@libs/chain-api/urlBuilder';
import { appService } from '@/services/appService';
import { SOON_MARKET_URL } from '@/services/networks/endpoints';

/** Returns the URL of a collection, or of one of its templates, on the chain's own market. */
export const marketUrl = (...path: string[]): string =>
  [appService.constants.NORVIX_MARKET_URL, ...path.map((part) => pathPart(part))].join('/');

export function marketLinks(collectionName: string) {
  const own = { key: 'norvixMarket', title: 'NFT Market', url: marketUrl(collectionName) };
  const url = `${SOON_MARKET_URL}/collections/${pathPart(collectionName)}`;
  const outside = { key: 'soonMarket', title: 'Soon Market', url };
  return appService.constants.isMainnet ? [own, outside] : [own];
}
