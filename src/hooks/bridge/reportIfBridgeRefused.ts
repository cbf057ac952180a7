import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';

/**
 * Returns whether the user may not use the bridge to this chain because of their residence. If so, a toast
 * says it.
 */
export function reportIfBridgeRefused(chain: string): boolean {
  const { wallet } = appService;
  const isRefused = wallet.isNorvixWallet && chain !== NORVIX_CHAIN_NAME && wallet.isNYResident();
  if (isRefused) toast.error(translate('errors.NYResidentsNotAllowed'));
  return isRefused;
}
