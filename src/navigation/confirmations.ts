import { useEffect, useState } from 'react';
import { EScreens } from '@/types/screens';

/** The pages of the web build whose button pays what was chosen on the pages before. */
const CONFIRMATIONS: ReadonlySet<string> = new Set([
  EScreens.Confirmation,
  EScreens.ConfirmSendingNFT,
  EScreens.SelectValidators,
]);

/** The keys of confirmations that the user has left. */
const left = new Set<string>();

interface Navigation {
  goBack(): void;
}

/**
 * Whether the page is a confirmation that the user has left before. The browser's Forward brings it back
 * with what was chosen then. It is good only for the press that opened it, so it closes at once.
 */
export function useIsOver(route: { key: string; name: string }, navigation: Navigation): boolean {
  const { key, name } = route;
  const [isOver] = useState(() => left.has(key));
  useEffect(() => {
    if (!CONFIRMATIONS.has(name)) return;
    if (isOver) navigation.goBack();
    return () => {
      left.add(key);
    };
  }, [isOver, key, name, navigation]);
  return isOver;
}
