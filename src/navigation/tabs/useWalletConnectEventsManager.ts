import { useEffect } from 'react';
import { useAppContext } from '@/hooks/useAppContext';
import { signingRequestSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { listenToSites } from '@/services/walletConnect/siteEvents';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { useDispatch } from '@/store/hooks';
import { syncWCSessions } from '@/store/wcSessions/operations';

/**
 * Shows the requests of WalletConnect sites once the wallet is open. Norvix networks do not start
 * WalletConnect. But if it is already running when the user switches to one, its sites still need
 * responses.
 */
export function useWalletConnectEventsManager(): void {
  const dispatch = useDispatch();
  const { isDataLoaded } = useAppContext();
  const { openModal } = useMainContextSelector(signingRequestSelector);
  useEffect(() => {
    if (!isDataLoaded) return;
    let stop: (() => void) | undefined;
    const cancel = web3wallet.whenStarted((kit) => {
      stop = listenToSites(kit, {
        open: openModal,
        onSessionsChange: () => dispatch(syncWCSessions()),
      });
    });
    return () => {
      cancel();
      stop?.();
    };
  }, [isDataLoaded, dispatch, openModal]);
}
