import { CommonActions, StackActions } from '@react-navigation/native';
import { target } from '@/platform/target';
import { onlyTabs } from '@/services/navigation';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import type { AuthRecord } from '@/types/accounts';
import type { PinCodeNavigation } from '@/types/pinCode';
import { EScreens } from '@/types/screens';
import type { StoreOperation } from '../state';
import { addAccountAuthsActionCreator } from './actions';
import { enterAccount } from './enterAccount';

/** Signs in to the account of a key; when there are several, the user chooses first. */
export const loginOrSelectAccount =
  (
    keyAccounts: AuthRecord[],
    navigation: Pick<PinCodeNavigation, 'dispatch'>,
    onSuccess: () => void,
  ): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    dispatch(addAccountAuthsActionCreator(keyAccounts));
    if (target === 'web') {
      // Its list of accounts takes one at a time.
      for (const auth of keyAccounts) tolvaneAccountsService.addAccount(auth);
    }
    const [auth, ...others] = keyAccounts;
    if (!auth) return;
    if (others.length > 0) {
      onSuccess();
      const params = { screen: EScreens.SelectAccount, params: { keyAccounts } };
      // Also from the PIN screen, which lies above and goes.
      navigation.dispatch(StackActions.popTo(EScreens.ImportAccount, params));
      return;
    }
    if (!(await dispatch(enterAccount(auth)))) return;
    onSuccess();
    navigation.dispatch(CommonActions.reset(onlyTabs));
  };
