import { createContext, useContext } from 'react';
import type { EScreens } from '@/types/screens';

export type HasScreen = (name: EScreens) => boolean;

export const ScreensContext = createContext<HasScreen>(() => false);

/**
 * Whether a route can be opened in this build, on this device and network. No row, button or tab is
 * shown that would lead to a screen which is not there.
 */
export const useHasScreen = (): HasScreen => useContext(ScreensContext);
