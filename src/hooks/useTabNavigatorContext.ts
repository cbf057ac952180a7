import { createContext, useContext } from 'react';

export interface TabNavigatorContextValue {
  /** Absent in the web build, which has no invitations. */
  openInviteFriendsModal?(): void;
}

export const TabNavigatorContext = createContext<TabNavigatorContextValue>({});

/** The sheets that stand above all tabs. */
export const useTabNavigatorContext = (): TabNavigatorContextValue =>
  useContext(TabNavigatorContext);
