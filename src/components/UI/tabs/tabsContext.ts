import { createContext, useContext } from 'react';
import type { SharedValue } from 'react-native-reanimated';

export interface TabsState {
  /** By how many points the header has moved up: 0 when it is fully open. */
  headerOffset: SharedValue<number>;
  /** Where each tab's content is scrolled to. */
  offsets: SharedValue<Record<string, number>>;
  /** Name of the tab that is shown. */
  focused: SharedValue<string>;
  /** What is written here scrolls the focused tab. */
  drive: SharedValue<number>;
  /** Moves the content of any tab; `order` makes each a new one. */
  move: SharedValue<{ tab: string; to: number; order: number }>;
  isTouched: SharedValue<boolean>;
  /** The part of its way from which the header goes on to close when it is let go. */
  snapThreshold: number | undefined;
  /** The vertical drags that are left to a sheet around the tabs. With all of them nothing scrolls. */
  yields: 'down' | 'all' | undefined;
  /** How far the header can move up. */
  range: number;
  /** Header and tab bar. */
  topHeight: number;
  /** Of the whole view. */
  height: number;
}

export const TabsContext = createContext<TabsState | null>(null);
export const FocusedTabContext = createContext('');
/** The tab around a component. */
export const TabNameContext = createContext('');

export function useTabsState(): TabsState {
  const state = useContext(TabsContext);
  if (!state) throw new Error('This belongs into CollapsibleTabs.');
  return state;
}

/** By how many points the header around or above this component has moved up, for animated styles. */
export const useHeaderOffset = (): SharedValue<number> => useTabsState().headerOffset;

/** Name of the tab that the user looks at. */
export const useFocusedTab = (): string => useContext(FocusedTabContext);
