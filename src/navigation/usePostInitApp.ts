import { useEffect, useState } from 'react';
import { useAppContext } from '@/hooks/useAppContext';
import { useEvent } from '@/hooks/useEvent';
import { useIsMounted } from '@/hooks/useIsMounted';
import { useLogout } from '@/hooks/useLogout';
import { useWeb3Connection } from '@/hooks/useWeb3Connection';
import { getErrorMessage } from '@/lib/errors';
import { onNetworkStatus } from '@/platform/device/network';
import { renderNow } from '@/platform/layout/renderNow';
import { target } from '@/platform/target';
import { currentAuthKeysSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { useRepositories, useSelector } from '@/store/hooks';
import { EBlockchains } from '@/types/chains';
import { waitForShownScreens } from './lazyScreen';
import { preloadNextScreens } from './startup';

/** Finishes the start after the first screen has been rendered under the splash screen. */
export function usePostInitApp() {
  const { setAppState } = useAppContext();
  const { logout } = useLogout();
  const repositories = useRepositories();
  const keys = useSelector(currentAuthKeysSelector);
  const isMounted = useIsMounted();
  const [isAccessDenied, setAccessDenied] = useState(false);
  useEffect(() => watchCountry(() => setAccessDenied(true)), []);
  // This would be the provider of another wallet in the browser. The app cannot connect to one, so it is
  // always undefined.
  const { provider } = useWeb3Connection();
  useEffect(() => {
    if (target === 'web' && repositories.family === EBlockchains.NORVIX)
      repositories.setProviderToAllRepositories(provider);
  }, [repositories, provider]);

  const handleNavReady = useEvent(async () => {
    await waitForShownScreens();
    await repositories.postInitialize((mustLogOut) => {
      if (!isMounted()) return;
      if (!mustLogOut) renderNow(() => setAppState((state) => ({ ...state, isDataLoaded: true })));
      else logout().catch((error) => debug.error('Log-out failed', getErrorMessage(error)));
    }, keys);
    preloadNextScreens();
  });
  return { handleNavReady, isAccessDenied };
}

/** Checks the country of the device at the start and whenever the device is back online. */
function watchCountry(denyAccess: () => void): (() => void) | undefined {
  const { wallet } = appService;
  if (!wallet.isNorvixWallet) return undefined;
  wallet.checkIpInfo(denyAccess);
  let wasConnected: boolean | null | undefined;
  return onNetworkStatus(({ isConnected }) => {
    const isBackOnline = isConnected && wasConnected !== undefined && !wasConnected;
    wasConnected = isConnected;
    if (isBackOnline) wallet.checkIpInfo(denyAccess);
  });
}
