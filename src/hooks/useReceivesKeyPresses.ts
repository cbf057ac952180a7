import { NavigationContext } from '@react-navigation/native';
import { createContext, useCallback, useContext, useSyncExternalStore } from 'react';

/** Whether a dialog, sheet or menu lies above this part of the page. */
export const CoveredContext = createContext(false);

/**
 * Tells whether key presses anywhere on the page are meant for this component: its screen has the focus
 * (outside a navigator it always has), and nothing lies above it.
 */
export function useReceivesKeyPresses(): boolean {
  const isCovered = useContext(CoveredContext);
  const navigation = useContext(NavigationContext);
  const subscribe = useCallback(
    (listener: () => void) => {
      const stops = [
        navigation?.addListener('focus', listener),
        navigation?.addListener('blur', listener),
      ];
      return () => stops.forEach((stop) => void stop?.());
    },
    [navigation],
  );
  const hasFocus = useSyncExternalStore(subscribe, () => navigation?.isFocused() ?? true);
  return hasFocus && !isCovered;
}
