import { createContext, useContext } from 'react';

export interface TabNavigatorContextValue {
  /** Absent in the web build, which has no invitations. */
  openInviteFriendsModal?(): void;
}

export const TabNavigatorContext = createContext<TabNavigatorContextValue>({});

/** Gives access to the sheets that lie above all tabs. */
export const useTabNavigatorContext = (): TabNavigatorContextValue =>
  useContext(TabNavigatorContext);
