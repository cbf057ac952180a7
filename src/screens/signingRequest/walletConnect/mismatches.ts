import { shortenAddress } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { translate } from '@/translations/translate';

/** Asks the user, and resolves to whether they have chosen `action` and not "Cancel". */
const ask = (title: string, message: string, action: string) =>
  new Promise<boolean>((resolve) =>
    confirmAlert(title, message, [
      { text: action, onPress: () => resolve(true) },
      { text: translate('cancel'), style: 'cancel', onPress: () => resolve(false) },
    ]),
  );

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
 * Asks the user whether to sign with the wallet's own account if the site has named another one.
 */
export async function acceptsAccount(named: string | undefined, own: string): Promise<boolean> {
  if (!named || named.toLowerCase() === own.toLowerCase()) return true;
  return ask(
    translate('errors.accountMismatch.title'),
    translate('errors.accountMismatch.message', {
      desiredAccount: shortenAddress(named.toLowerCase()),
      walletAccount: shortenAddress(own),
    }),
    translate('buttons.continue'),
  );
}
