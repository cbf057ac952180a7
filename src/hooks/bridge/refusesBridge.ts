import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';

/** Whether the user's place keeps them from the bridge to this chain, which is said in a toast. */
export function refusesBridge(chain: string): boolean {
  const { wallet } = appService;
  const isRefused = wallet.isNorvixWallet && chain !== NORVIX_CHAIN_NAME && wallet.isNYResident();
  if (isRefused) toast.error(translate('errors.NYResidentsNotAllowed'));
  return isRefused;
}
