import { links } from '@/platform/links/links';
import { openPopUp } from '@/platform/links/popUpWindow';
import { target } from '@/platform/target';
import { objToQueryString } from '@/repositories/webServices/queryString';
import { appService } from '@/services/appService';
import { tavroPayService } from '@/services/networks/tavroPayService';

/** Returns the URL for buying tokens, or undefined without an address or on an unsupported network. */
export function purchaseUrlOf(address: string, symbol?: string): string | undefined {
  const groupId = tavroPayService.getGroupIdForChain(appService.chainName);
  if (!address || !groupId) return undefined;
  const { TAVRO_PAY_ONRAMP_URL } = appService.constants;
  const currency = symbol && tavroPayService.getMappedSymbol(appService.chainName, symbol);
  const query = objToQueryString({
    'wallet-network': groupId,
    'wallet-address': address,
    ...(currency && { 'base-currency': currency }),
  });
  // This removes blanks that the settings may contain. The query is encoded and has none.
  return `${TAVRO_PAY_ONRAMP_URL}/tolvane?${query}`.replace(/\s/g, '');
}

/** Opens the page for buying tokens, if the pay service supports the network. */
export function openPurchasePage(address: string, symbol?: string): void {
  const url = purchaseUrlOf(address, symbol);
  if (!url) return;
  const opening =
    target === 'web'
      ? openPopUp({ url, name: 'TavroPayConnect', width: 432, height: 640 })
      : links.openInApp(url, { asSheet: true });
  opening.catch((error) => debug.error('The purchase page could not be opened', error));
}
