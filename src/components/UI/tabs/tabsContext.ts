import { createContext, useContext } from 'react';
import type { SharedValue } from 'react-native-reanimated';

export interface TabsState {
  /** The distance in points by which the header has moved up. It is 0 when the header is fully open. */
  headerOffset: SharedValue<number>;
  /** The scroll offset of each tab's content. */
  scrollOffsets: SharedValue<Record<string, number>>;
  /** The name of the visible tab. */
  focusedName: SharedValue<string>;
  /** Setting this value scrolls the focused tab to it. It is -1 until it is first set. */
  targetOffset: SharedValue<number>;
  /** Setting this value scrolls any tab. `order` must increase, so that a movement can be repeated. */
  scrollRequest: SharedValue<{ tab: string; to: number; order: number }>;
  isTouched: SharedValue<boolean>;
  /** A released header collapses if it has moved up by at least this share of its way, and opens otherwise. */
  snapThreshold: number | undefined;
  /** For tabs in a sheet: the vertical drags that move the sheet. With "all" the tabs do not scroll. */
  sheetDrags: 'down' | 'all' | undefined;
  /** The maximum of `headerOffset`. */
  maxHeaderOffset: number;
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
  if (!state) throw new Error('This component must be rendered inside CollapsibleTabs.');
  return state;
}

/** Returns the distance in points by which the header has moved up. */
export const useHeaderOffset = (): SharedValue<number> => useTabsState().headerOffset;

/** Returns the name of the visible tab. */
export const useFocusedTab = (): string => useContext(FocusedTabContext);
