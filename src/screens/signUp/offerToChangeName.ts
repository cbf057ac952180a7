import { formatNVXAccount } from '@/services/accounts/accountNames';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { translate } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

export const usernameTakenText = (username: string): string =>
  translate('signUp.usernameTaken', { account: formatNVXAccount(username) });

/**
 * Offers to go back and choose another name. The service refuses a name only in the last steps, from
 * which no back button leads to the name.
 */
export function offerToChangeName(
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
