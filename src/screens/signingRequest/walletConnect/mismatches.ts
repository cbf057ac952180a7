import { shortenAddress } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { askUser } from '@/services/feedback/askUser';
import { translate } from '@/translations/translate';

export const wantsToSwitchTo = (desiredChain: string): Promise<boolean> =>
  askUser(
    translate('errors.chainMismatch.title'),
    translate('errors.chainMismatch.message', {
      desiredChain,
      walletChain: appService.constants.CURRENT_NET_DISPLAY_NAME,
    }),
    translate('buttons.switchNetwork'),
  );

/**
 * If the site has requested a signature of another account, asks the user whether to sign with the
 * wallet's own account instead.
 */
export async function acceptsAccount(
  requestedAddress: string | undefined,
  walletAddress: string,
): Promise<boolean> {
  if (!requestedAddress || requestedAddress.toLowerCase() === walletAddress.toLowerCase()) {
    return true;
  }
  return askUser(
    translate('errors.accountMismatch.title'),
    translate('errors.accountMismatch.message', {
      desiredAccount: shortenAddress(requestedAddress.toLowerCase()),
      walletAccount: shortenAddress(walletAddress),
    }),
    translate('buttons.continue'),
  );
}
