import { shortenAddress } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { translate } from '@/translations/translate';

/**
 * Asks the user, and resolves to whether they have chosen `action`. "Cancel" has the same result as another dialog by
 * which Android has replaced this one: all further requests wait for the answer.
 */
const ask = (title: string, message: string, action: string) =>
  new Promise<boolean>((resolve) => {
    const cancel = () => resolve(false);
    const buttons = [
      { text: action, onPress: () => resolve(true) },
      { text: translate('cancel'), style: 'cancel' as const, onPress: cancel },
    ];
    confirmAlert(title, message, buttons, false, cancel);
  });

export const wantsToSwitchTo = (desiredChain: string): Promise<boolean> =>
  ask(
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
  return ask(
    translate('errors.accountMismatch.title'),
    translate('errors.accountMismatch.message', {
      desiredAccount: shortenAddress(requestedAddress.toLowerCase()),
      walletAccount: shortenAddress(walletAddress),
    }),
    translate('buttons.continue'),
  );
}
