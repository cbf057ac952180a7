import type { AppInitState } from '@/hooks/useAppContext';
import type { AuthRecord } from '@/types/accounts';
import { EScreens } from '@/types/screens';

interface Visit {
  auth?: AuthRecord;
  /** The path of the page's URL. */
  path: string;
  /** Empty unless a log-out or a switch of the network has started the app again. */
  options: { actor?: string };
  /** Tells whether an earlier visit has shown the introduction. */
  isGettingStartedShown: boolean;
}

/**
 * Matches the pages of the signed-in part of the app that open again after a reload. After a reload
 * of any other page the home screen opens.
 */
const reloadablePages = /\/(markets|devices|settings|auth)$/;

/** Returns the first page of the web build. If the result is empty, the URL decides. */
export function webInitialRoute({
  auth,
  path,
  options,
  isGettingStartedShown,
}: Visit): Pick<AppInitState, 'initialRoute' | 'initialTab'> {
  if (auth) {
    // The user must first choose a key on the tab `Devices`. Until then no other tab opens.
    if (!auth.selectedWaKey) {
      return { initialRoute: EScreens.Main, initialTab: EScreens.Devices };
    }
    const staysOnPage = reloadablePages.test(path) && !options.actor;
    return staysOnPage ? {} : { initialRoute: EScreens.Main };
  }
  if (path.includes('signup')) return { initialRoute: EScreens.NewAccount };
  // `RootNavigator` puts the start page below an `initialRoute`. If the URL opened the log-in form, there
  // would be no page to go back to.
  if (path.includes('/login')) return { initialRoute: EScreens.ImportAccount };
  return { initialRoute: isGettingStartedShown ? EScreens.Start : EScreens.GetStarted };
}
