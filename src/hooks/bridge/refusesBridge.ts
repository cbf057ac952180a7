import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';

/**
 * Checks whether the user's residence rules out the bridge to this chain, and says so in a toast.
 */
export function refusesBridge(chain: string): boolean {
  const { wallet } = appService;
  const isRefused = wallet.isNorvixWallet && chain !== NORVIX_CHAIN_NAME && wallet.isNYResident();
  if (isRefused) toast.error(translate('errors.NYResidentsNotAllowed'));
  return isRefused;
}
