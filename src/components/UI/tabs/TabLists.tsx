import { FlashList, type FlashListProps } from '@shopify/flash-list';
import type { ComponentType } from 'react';
import type { ScrollViewProps, StyleProp, ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { RefreshControl } from '../RefreshControl';
import { useTabsState } from './tabsContext';
import { useTabScroll } from './useTabScroll';

// `TabFlashList` has the types: an animated component forgets that of the list's items.
const AnimatedFlashList = Animated.createAnimatedComponent(FlashList) as ComponentType<object>;

interface Refresh {
  /** Pulling the content down calls it. */
  onRefresh?: (() => void) | null;
  refreshing?: boolean | null;
}

function useTabProps(contentStyle: StyleProp<ViewStyle>, { onRefresh, refreshing }: Refresh) {
  const { topHeight } = useTabsState();
  const scroll = useTabScroll(contentStyle);
  if (!onRefresh) return scroll;
  const refreshControl = (
    <RefreshControl
      refreshing={refreshing ?? false}
      onRefresh={onRefresh}
      progressViewOffset={topHeight}
    />
  );
  return { ...scroll, refreshControl };
}

/** The content of a tab, if it is short. */
export function TabScrollView(props: ScrollViewProps & Refresh) {
  const { contentContainerStyle, onRefresh, refreshing, ...others } = props;
  const tab = useTabProps(contentContainerStyle, { onRefresh, refreshing });
  return <Animated.ScrollView {...others} {...tab} />;
}

/** The content of a tab, if it may be long. */
export function TabFlashList<Item>(props: FlashListProps<Item>) {
  const { contentContainerStyle, onRefresh, refreshing, ...others } = props;
  const tab = useTabProps(contentContainerStyle, { onRefresh, refreshing });
  return <AnimatedFlashList {...others} {...tab} />;
}
