import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { getErrorMessage } from '@/lib/errors';
import { onlyTabs } from '@/services/navigation';
import { logout } from '@/store/account/logout';
import { useDispatch, useSelector } from '@/store/hooks';
import type { RootScreenProps } from '@/types/routes';

/**
 * For the pages before the log-in. Whoever comes back to them has left, also in the middle of a
 * log-in: it must not open the wallet later, and the next user must not find the keys. But one press
 * too many on the browser's Back, out of the open wallet, costs nobody his typed key.
 */
export function useSignedOutHere(
  navigation: RootScreenProps<'Start' | 'GetStarted'>['navigation'],
): void {
  const isInWallet = useSelector((state) => state.applicationStatus.isAuth);
  const dispatch = useDispatch();
  useFocusEffect(
    useCallback(() => {
      if (isInWallet) return navigation.reset(onlyTabs);
      dispatch(logout()).catch((error) => debug.error('Log-out failed', getErrorMessage(error)));
    }, [isInWallet, dispatch, navigation]),
  );
}
