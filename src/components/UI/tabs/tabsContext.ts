import { createContext, useContext } from 'react';
import type { SharedValue } from 'react-native-reanimated';

export interface TabsState {
  /** The distance in points by which the header has moved up. It is 0 when the header is fully open. */
  headerOffset: SharedValue<number>;
  /** The scroll offset of each tab's content. */
  offsets: SharedValue<Record<string, number>>;
  /** The name of the visible tab. */
  focused: SharedValue<string>;
  /** Setting this value scrolls the focused tab to it. */
  targetOffset: SharedValue<number>;
  /** Setting this value scrolls any tab. `order` must increase, so that equal movements differ. */
  scrollRequest: SharedValue<{ tab: string; to: number; order: number }>;
  isTouched: SharedValue<boolean>;
  /** The share of the way from which on a released header collapses. */
  snapThreshold: number | undefined;
  /** The vertical drags that the tabs leave to a sheet around them. With "all" nothing scrolls. */
  sheetDrags: 'down' | 'all' | undefined;
  /** The maximum of `headerOffset`. */
  range: number;
  /** The height of the header and the tab bar. */
  topHeight: number;
  /** The height of the whole view. */
  height: number;
}

export const TabsContext = createContext<TabsState | null>(null);
export const FocusedTabContext = createContext('');
/** The name of the tab that contains a component. */
export const TabNameContext = createContext('');

export function useTabsState(): TabsState {
  const state = useContext(TabsContext);
  if (!state) throw new Error('This must be used inside CollapsibleTabs.');
  return state;
}

/** Returns the distance in points by which the header has moved up, for animated styles. */
export const useHeaderOffset = (): SharedValue<number> => useTabsState().headerOffset;

/** Returns the name of the visible tab. */
export const useFocusedTab = (): string => useContext(FocusedTabContext);
