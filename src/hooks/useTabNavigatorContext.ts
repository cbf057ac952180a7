import { createContext, useContext } from 'react';

export interface TabNavigatorContextValue {
  /** Opens the invitation sheet. The web build has no invitations and leaves this undefined. */
  openInviteFriendsModal?(): void;
}

export const TabNavigatorContext = createContext<TabNavigatorContextValue>({});

/** Gives access to the sheets that lie above all tabs. */
export const useTabNavigatorContext = (): TabNavigatorContextValue =>
  useContext(TabNavigatorContext);
