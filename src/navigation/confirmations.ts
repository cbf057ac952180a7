import { useEffect, useState } from 'react';
import { EScreens } from '@/types/screens';

/** Pages of the web build whose button pays what was chosen on the previous pages. */
const CONFIRMATIONS: ReadonlySet<string> = new Set([
  EScreens.Confirmation,
  EScreens.ConfirmSendingNFT,
  EScreens.SelectValidators,
]);

/** The route keys of confirmations that the user has left. */
const leftRouteKeys = new Set<string>();

interface Navigation {
  goBack(): void;
}

/**
 * Returns whether the page is a confirmation that the user has already left. The browser's Forward
 * button brings it back with the old amount and recipient. A confirmation is valid only for one
 * visit, so this hook then goes back at once.
 */
export function useIsExpiredConfirmation(
  route: { key: string; name: string },
  navigation: Navigation,
): boolean {
  const { key, name } = route;
  const [isExpired] = useState(() => leftRouteKeys.has(key));
  useEffect(() => {
    if (!CONFIRMATIONS.has(name)) return;
    if (isExpired) navigation.goBack();
    return () => {
      leftRouteKeys.add(key);
    };
  }, [isExpired, key, name, navigation]);
  return isExpired;
}
