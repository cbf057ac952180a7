import type { AppInitState } from '@/hooks/useAppContext';
import type { AuthRecord } from '@/types/accounts';
import { EScreens } from '@/types/screens';

interface Visit {
  auth?: AuthRecord;
  /** The path of the page's URL. */
  path: string;
  /** What the log-out or the switch before this start has asked for. */
  pending: { actor?: string; route?: string };
  isGettingStartedShown: boolean;
}

/**
 * Matches the pages of the signed-in part that open again after a reload. All others open the
 * wallet.
 */
const reloadablePages = /\/(markets|devices|settings|auth)$/;

/** Returns the first page of the web build. If it returns none, the URL decides. */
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
    const staysOnPage = reloadablePages.test(path) && !pending.actor;
    return staysOnPage ? {} : { initialRoute: EScreens.Main };
  }
  if (path.includes('signup')) return { initialRoute: EScreens.NewAccount };
  const isOnItsWay =
    pending.route === EScreens.NewAccount || pending.route === EScreens.ImportAccount;
  if (isOnItsWay) return {};
  // Opened by its URL alone, the log-in form would have no page to go back to.
  if (path.includes('/login')) return { initialRoute: EScreens.ImportAccount };
  return { initialRoute: isGettingStartedShown ? EScreens.Start : EScreens.GetStarted };
}
