import { translate } from '@/translations/translate';
import { confirmAlert } from './confirmAlert';

/**
 * Asks the user, and resolves to whether they have chosen `action`. "Cancel" has the same result as another dialog by
 * which Android has replaced this one: all further requests wait for the answer.
 */
export const askUser = (title: string, message: string, action: string): Promise<boolean> =>
  new Promise((resolve) => {
    const cancel = () => resolve(false);
    const buttons = [
      { text: action, onPress: () => resolve(true) },
      { text: translate('cancel'), style: 'cancel' as const, onPress: cancel },
    ];
    confirmAlert(title, message, buttons, false, cancel);
  });
