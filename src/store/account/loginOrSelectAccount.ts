import { CommonActions, StackActions } from '@react-navigation/native';
import { target } from '@/platform/target';
import { appsFlyerService, EAFEvents } from '@/services/attribution';
import { onlyTabs } from '@/services/navigation';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import type { AuthRecord } from '@/types/accounts';
import type { PinCodeNavigation } from '@/types/pinCode';
import { EScreens } from '@/types/screens';
import { initState } from '../initState';
import { notForLong } from '../notForLong';
import type { StoreOperation } from '../state';
import {
  addAccountAuthsActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator,
} from './actions';
import { ESessionUpdateType, updateWalletSessions } from './walletSessions';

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
    dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(auth));
    await notForLong(initState({ dispatch }, true));
    await dispatch(updateWalletSessions(ESessionUpdateType.All));
    appsFlyerService.logEvent(EAFEvents.login);
    onSuccess();
    navigation.dispatch(CommonActions.reset(onlyTabs));
  };
