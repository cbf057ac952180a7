import { CommonActions, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { getErrorMessage, somethingWentWrong } from '@/lib/errors';
import { target } from '@/platform/target';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { allAuthsSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { leaveScreen, onlyTabs } from '@/services/navigation';
import { tolvaneAccountsService } from '@/services/web/tolvaneAccountsService';
import { loadAccountsByKeysList } from '@/store/account/accountsOfStoredKeys';
import { enterAccount } from '@/store/account/enterAccount';
import { withKeyInMemory } from '@/store/account/keyInMemory';
import { switchAccount } from '@/store/account/switchAccount';
import { useDispatch, useRepositories, useSelector } from '@/store/hooks';
import type { AuthRecord } from '@/types/accounts';
import { ERequestStatusType } from '@/types/enums';
import type { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { SelectedUser } from '@/types/repositories';
import type { MainNavigation } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { useEvent } from './useEvent';

/** Shows or hides the spinner in the chosen row. */
export type SetRowLoading = (isLoading: boolean) => void;

const noAuths: AuthRecord[] = [];

/**
 * Lists the accounts of the keys on this device and opens one of them: as a log-in, or with `isSwitch`
 * for a user who is already in the wallet.
 */
export function useAuths(loadOnMount = true, isSwitch = false) {
  const navigation = useNavigation<MainNavigation>();
  const repositories = useRepositories();
  const dispatch = useDispatch();
  const allAuths = useSelector(allAuthsSelector);
  // These are the accounts to show. The web build keeps its own list of them.
  const filteredAuths = target === 'web' ? tolvaneAccountsService.getList() : (allAuths ?? noAuths);

  const [isLoading, setLoading] = useState(
    target !== 'web' && loadOnMount && filteredAuths.length === 0,
  );
  const [selectedAccRequestStatus, setStatus] = useState<ERequestStatusType>();

  /**
   * Loads the list if it is empty and `loadOnMount` is set. With `force`, loads it again from the chain. A
   * failure leaves the list as it is.
   */
  const loadAvailableAccounts = useEvent(async (force?: boolean): Promise<void> => {
    const isWanted = force || (loadOnMount && filteredAuths.length === 0);
    if (target === 'web' || !isWanted) return setLoading(false);
    setLoading(true);
    try {
      const keys = await keychainAccessService.getAllKeys();
      if (keys.length > 0) await dispatch(loadAccountsByKeysList(keys, force));
    } catch (error) {
      debug.error('The accounts of the stored keys were not loaded', getErrorMessage(error));
    } finally {
      setLoading(false);
    }
  });
  useEffect(() => void loadAvailableAccounts(), [loadAvailableAccounts]);

  async function switchTo(selected: SelectedUser, pinScreen?: PinCodeNavigation) {
    const user = await repositories.initWalletWithSelectedUser(selected);
    await dispatch(switchAccount(user));
    leaveScreen(pinScreen);
  }

  async function logIn(
    selected: SelectedUser,
    setRowLoading?: SetRowLoading,
    pinScreen?: PinCodeNavigation,
  ) {
    setStatus(ERequestStatusType.pending);
    setRowLoading?.(true);
    try {
      const user = await repositories.initWalletWithSelectedUser(selected);
      const auth = await withKeyInMemory(user);
      const loadAccountInfo = true;
      const isStillSelected = await dispatch(enterAccount(auth, loadAccountInfo));
      setStatus(ERequestStatusType.success);
      setRowLoading?.(false);
      if (isStillSelected) (pinScreen ?? navigation).dispatch(CommonActions.reset(onlyTabs));
    } catch (error) {
      setRowLoading?.(false);
      setStatus(ERequestStatusType.error);
      leaveScreen(pinScreen);
      if (!(error instanceof UserCancelledError)) toast.error(somethingWentWrong(error));
    }
  }

  /**
   * Opens the account. When a PIN is needed, the promise resolves as soon as the PIN screen opens.
   */
  const onSelectAccount = useEvent(
    async (
      user: AuthRecord,
      setRowLoading?: SetRowLoading,
      path?: ENVXTavroKeyDerivation,
    ): Promise<void> => {
      const open = (pinScreen?: PinCodeNavigation, pin?: string) =>
        isSwitch
          ? switchTo({ user, pin, path }, pinScreen)
          : logIn({ user, pin }, setRowLoading, pinScreen);
      const needsPin = target === 'android' && appService.wallet.isPvtKeyRequiredForInit;
      if (!needsPin) return open();
      // `Main` begins with the PIN screen.
      navigation.navigate(isSwitch ? EScreens.PinCode : EScreens.Main, { onEnterSuccess: open });
    },
  );

  return {
    loadAvailableAccounts,
    isLoading,
    filteredAuths,
    allAuths,
    selectedAccRequestStatus,
    onSelectAccount,
  };
}
