import { translate } from '@/translations/translate';
import { confirmAlert } from './confirmAlert';

/** Shows a dialog that has only an OK button. Resolves when the user has closed it. */
export const inform = (title: string, description: string): Promise<void> =>
  new Promise((resolve) => {
    confirmAlert(title, description, [{ text: translate('buttons.ok'), onPress: () => resolve() }]);
  });
