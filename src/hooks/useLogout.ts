import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { forgetDepositProofs } from '@/repositories/norvix/depositProofs';
import { appService } from '@/services/appService';
import { ENotificationsStatus } from '@/services/preferences/settingsStorage';
import { getCleverTap } from '@/services/reporting/push';
import { tellOpener } from '@/services/web/loginWindow';
import { useDispatch } from '@/store/hooks';
import type { ChainName } from '@/types/chains';
import { useAppContext } from './useAppContext';
import { useEvent } from './useEvent';

/**
 * Logs the user out. The app then starts again on the given or the current network, and logs in to `actor`
 * if one is given.
 */
export function useLogout() {
  const { resetAppStateWithNewChain } = useAppContext();
  const dispatch = useDispatch();
  const logout = useEvent(async (chainName?: ChainName, actor?: string): Promise<void> => {
    const { chainName: current } = appService.wallet;
    const { pushNotificationStatus } = appService.settingsManager;
    await keychainAccessService.forgetKeysInMemory();
    await forgetDepositProofs();
    await resetAppStateWithNewChain(chainName ?? current, dispatch, actor);
    if (target === 'web') {
      // A site that has opened the wallet in a new window closes that window on this message.
      tellOpener({ type: 'close' });
    } else if (pushNotificationStatus === ENotificationsStatus.enabled) {
      const untilLogin = true;
      await getCleverTap()?.disablePushNotifications(untilLogin);
    }
  });
  return { logout };
}
