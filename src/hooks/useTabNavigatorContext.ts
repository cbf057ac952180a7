import { createContext, useContext } from 'react';

export interface TabNavigatorContextValue {
  /** Absent where the build has no such sheet. */
  openInviteFriendsModal?(): void;
}

export const TabNavigatorContext = createContext<TabNavigatorContextValue>({});

/** The sheets that stand above all tabs. */
export const useTabNavigatorContext = (): TabNavigatorContextValue =>
  useContext(TabNavigatorContext);
