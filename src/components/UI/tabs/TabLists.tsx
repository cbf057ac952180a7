import { FlashList, type FlashListProps } from '@shopify/flash-list';
import type { ComponentType } from 'react';
import type { ScrollViewProps, StyleProp, ViewStyle } from 'react-native';
import Animated from 'react-native-reanimated';
import { RefreshControl } from '../RefreshControl';
import { useTabsState } from './tabsContext';
import { useTabScroll } from './useTabScroll';

// `createAnimatedComponent` loses the type of the list's items, so `TabFlashList` declares the props.
const AnimatedFlashList = Animated.createAnimatedComponent(FlashList) as ComponentType<object>;

interface Refresh {
  /** Called when the content is pulled down. */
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

/** The scroll view for a tab with short content. */
export function TabScrollView(props: ScrollViewProps & Refresh) {
  const { contentContainerStyle, onRefresh, refreshing, ...others } = props;
  const tab = useTabProps(contentContainerStyle, { onRefresh, refreshing });
  return <Animated.ScrollView {...others} {...tab} />;
}

/** The list for a tab with content that may be long. */
export function TabFlashList<Item>(props: FlashListProps<Item>) {
  const { contentContainerStyle, onRefresh, refreshing, ...others } = props;
  const tab = useTabProps(contentContainerStyle, { onRefresh, refreshing });
  return <AnimatedFlashList {...others} {...tab} />;
}
