import { CommonActions, StackActions } from '@react-navigation/native';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { onlyTabs } from '@/services/navigation';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import type { AuthRecord } from '@/types/accounts';
import type { PinCodeNavigation } from '@/types/pinCode';
import { EScreens } from '@/types/screens';
import type { StoreOperation } from '../state';
import { reloadAccounts } from './accountsOfStoredKeys';
import { addAccountAuthsActionCreator } from './actions';
import { enterAccount } from './enterAccount';

/**
 * Logs in to the account of a typed phrase or key. If there are several, the user chooses one first. If the user has left
 * the log-in, perhaps to return to the account that was open before, the new one is only added to the list.
 */
export const loginOrSelectAccount =
  (
    secret: string,
    keyAccounts: AuthRecord[],
    navigation: Pick<PinCodeNavigation, 'dispatch'>,
    onSuccess: () => void,
    isExpected: () => boolean,
  ): StoreOperation<Promise<void>> =>
  async (dispatch, _getState, { repositories }) => {
    // Another tab may have added a passkey to the account, which would be lost if this tab saved its old list.
    if (target === 'web') await tolvaneAccountsService.initialize();
    dispatch(addAccountAuthsActionCreator(keyAccounts));
    if (target === 'web') {
      // `tolvanesMiddleware` copies only the first of several new accounts into the browser's list.
      for (const auth of keyAccounts) tolvaneAccountsService.addAccount(auth);
    } else if (appService.wallet.isNorvixWallet) {
      // Known accounts keep their saved keys above, but the user may have replaced them with the typed one.
      dispatch(reloadAccounts());
    }
    const [auth, ...others] = keyAccounts;
    if (!auth || !isExpected()) return;
    if (others.length > 0) {
      onSuccess();
      const params = { screen: EScreens.SelectAccount, params: { keyAccounts } };
      // `popTo` also removes the PIN screen, which may be open above.
      navigation.dispatch(StackActions.popTo(EScreens.ImportAccount, params));
      return;
    }
    // Until now the user could go back to the account that was open before.
    await repositories.initWallet({ keyOrPhrase: secret });
    if (!(await dispatch(enterAccount(auth)))) return;
    onSuccess();
    navigation.dispatch(CommonActions.reset(onlyTabs));
  };
