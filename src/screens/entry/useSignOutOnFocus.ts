import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { getErrorMessage } from '@/lib/errors';
import { onlyTabs } from '@/services/navigation';
import { logout } from '@/store/account/logout';
import { useDispatch, useSelector } from '@/store/hooks';
import type { RootScreenProps } from '@/types/routes';

/**
 * Signs the user out when a page before the log-in gets the focus. A log-in that is still running
 * must not open the wallet later, and the next user must not find the keys. But if the wallet is
 * open, the user has only gone back, from adding an account or with the browser's button: the tabs
 * open again, and the key stays in memory. Returns whether the wallet is open.
 */
export function useSignOutOnFocus(
  navigation: RootScreenProps<'Start' | 'GetStarted'>['navigation'],
): boolean {
  const isInWallet = useSelector((state) => state.applicationStatus.isAuth);
  const dispatch = useDispatch();
  useFocusEffect(
    useCallback(() => {
      if (isInWallet) return navigation.reset(onlyTabs);
      dispatch(logout()).catch((error) => debug.error('Log-out failed', getErrorMessage(error)));
    }, [isInWallet, dispatch, navigation]),
  );
  return isInWallet;
}
