import { useEffect } from 'react';
import { useAccountId } from '@/hooks/useAccountId';
import { signingRequestSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { onAppStateChange } from '@/platform/device/appState';
import { onNetworkStatus } from '@/platform/device/network';
import { sessionManagerService } from '@/repositories/linkSessions/sessionManagerService';
import { appService } from '@/services/appService';
import { useDispatch, usePersistor } from '@/store/hooks';
import { createSessionManager } from '@/store/sessions/operations';

/** Keeps the link sessions of the current account connected until the user leaves the account. */
export function useLinkSessions(): void {
  const dispatch = useDispatch();
  const { openModal } = useMainContextSelector(signingRequestSelector);
  const persistor = usePersistor();
  const accountId = useAccountId();
  useEffect(() => {
    if (!accountId || !appService.wallet.isNorvixWallet) return;
    const createSessionManagerAction = () => dispatch(createSessionManager(openModal, persistor));
    const stopNetworkListener = onNetworkStatus((status) =>
      sessionManagerService.onNetworkStateChange(status, createSessionManagerAction),
    );
    const stopAppStateListener = onAppStateChange((state) => {
      if (state === 'active') sessionManagerService.reconnect();
    });
    return () => {
      stopAppStateListener();
      stopNetworkListener();
      sessionManagerService.resetSessionManager();
    };
  }, [accountId, dispatch, openModal, persistor]);
}
