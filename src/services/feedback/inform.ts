import { translate } from '@/translations/translate';
import { confirmAlert } from './confirmAlert';

/** Shows a dialog that has only an OK button. Resolves when the user has closed it, or Android has replaced it. */
export const inform = (title: string, description: string): Promise<void> =>
  new Promise((resolve) => {
    const ok = { text: translate('buttons.ok'), onPress: () => resolve() };
    confirmAlert(title, description, [ok], false, resolve);
  });
