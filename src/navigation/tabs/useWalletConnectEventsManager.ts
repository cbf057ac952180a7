import { useEffect } from 'react';
import { useAppContext } from '@/hooks/useAppContext';
import { signingRequestSelector, useMainContextSelector } from '@/hooks/useMainContext';
import { listenToSites } from '@/services/walletConnect/siteEvents';
import { web3wallet } from '@/services/walletConnect/web3wallet';
import { useDispatch } from '@/store/hooks';
import { syncWCSessions } from '@/store/wcSessions/operations';

/**
 * Shows the requests of WalletConnect sites once the wallet is open. This also runs on Norvix
 * networks: they do not start WalletConnect, but it keeps running after a switch from another
 * network, and the connected sites still need responses.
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
