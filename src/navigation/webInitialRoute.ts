import type { AppInitState } from '@/hooks/useAppContext';
import type { AuthRecord } from '@/types/accounts';
import { EScreens } from '@/types/screens';

interface Visit {
  auth?: AuthRecord;
  /** The path of the page's address. */
  path: string;
  /** What the log-out or switch before this start asked for. */
  pending: { actor?: string; route?: string };
  isGettingStartedShown: boolean;
}

/** Pages of the signed-in part that open again after a reload. All others open the wallet. */
const lastingPages = /\/(markets|devices|settings|auth)$/;

/** The first page of the web build. Without one, the address decides. */
export function webInitialRoute({
  auth,
  path,
  pending,
  isGettingStartedShown,
}: Visit): Pick<AppInitState, 'initialRoute' | 'initialTab'> {
  if (auth) {
    if (!auth.selectedWaKey) {
      return { initialRoute: EScreens.Main, initialTab: EScreens.Devices };
    }
    const staysOnPage = lastingPages.test(path) && !pending.actor;
    return staysOnPage ? {} : { initialRoute: EScreens.Main };
  }
  if (path.includes('signup')) return { initialRoute: EScreens.NewAccount };
  const isOnItsWay =
    pending.route === EScreens.NewAccount || pending.route === EScreens.ImportAccount;
  if (isOnItsWay) return {};
  // By its address alone the form would have nothing to go back to.
  if (path.includes('/login')) return { initialRoute: EScreens.ImportAccount };
  return { initialRoute: isGettingStartedShown ? EScreens.Start : EScreens.GetStarted };
}
