import { formatNVXAccount } from '@/services/accounts/accountNames';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { translate } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/**
 * The identity service's code for any field that it refuses. Its own text speaks of a missing e-mail
 * address, but no request goes without one: it is a name that was refused.
 */
export const INVALID_PARAMETERS = 'invalid_parameters';

export const usernameTaken = (username: string): string =>
  translate('signUp.usernameTaken', { account: formatNVXAccount(username) });

/** The last steps have no way back, and a refused name cannot be mended there. */
export function offerOtherNames(
  navigation: Pick<NewAccountScreenProps<'CreateAccount'>['navigation'], 'reset'>,
  reason: string,
): void {
  const routes = [{ name: EScreens.TermsAndConditions }, { name: EScreens.Username }];
  confirmAlert(reason, translate('signUp.chooseAgain'), [
    { text: translate('cancel'), style: EConfirmButtonStyle.cancel },
    {
      text: translate('signUp.changeNames'),
      onPress: () => navigation.reset({ index: 1, routes }),
    },
  ]);
}
