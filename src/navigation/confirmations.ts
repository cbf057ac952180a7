import { useEffect, useState } from 'react';
import { EScreens } from '@/types/screens';

/** Pages of the web build whose button pays what was chosen on the pages before. */
const CONFIRMATIONS: ReadonlySet<string> = new Set([
  EScreens.Confirmation,
  EScreens.ConfirmSendingNFT,
  EScreens.SelectValidators,
]);

/** The route keys of confirmations that the user has left. */
const left = new Set<string>();

interface Navigation {
  goBack(): void;
}

/**
 * Whether the page is a confirmation that the user has left before. The browser's Forward button
 * brings it back with the old choices. A confirmation is valid only for one visit, so it closes at
 * once.
 */
export function useIsExpiredConfirmation(
  route: { key: string; name: string },
  navigation: Navigation,
): boolean {
  const { key, name } = route;
  const [isExpired] = useState(() => left.has(key));
  useEffect(() => {
    if (!CONFIRMATIONS.has(name)) return;
    if (isExpired) navigation.goBack();
    return () => {
      left.add(key);
    };
  }, [isExpired, key, name, navigation]);
  return isExpired;
}
