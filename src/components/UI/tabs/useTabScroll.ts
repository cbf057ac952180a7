import { useContext, useState } from 'react';
import type { ScrollView, StyleProp, ViewStyle } from 'react-native';
import {
  cancelAnimation,
  scrollTo,
  useAnimatedReaction,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useSharedValue,
} from 'react-native-reanimated';
import { inBrowser } from '@/platform/target';
import { snapHeader } from './snapHeader';
import { TabNameContext, useTabsState } from './tabsContext';

/** Browsers do not tell when a scroll ends: without a scroll event for this long it has. */
const IDLE_MS = 160;

/** What a list or scroll view of a tab needs, so that it moves the header and keeps its place. */
export function useTabScroll(contentStyle: StyleProp<ViewStyle>) {
  const tabs = useTabsState();
  const { headerOffset, offsets, focused, drive, move, isTouched, range } = tabs;
  const name = useContext(TabNameContext);
  const ref = useAnimatedRef<ScrollView>();
  const idle = useSharedValue(0);

  const snap = () => {
    'worklet';
    if (focused.get() === name) snapHeader(tabs);
  };
  const snapWhenIdle = () => {
    'worklet';
    if (!inBrowser) return;
    clearTimeout(idle.get());
    idle.set(Number(setTimeout(snap, IDLE_MS)));
  };

  const onScroll = useAnimatedScrollHandler({
    onScroll: ({ contentOffset: { y } }) => {
      offsets.modify((all) => {
        'worklet';
        (all as Record<string, number>)[name] = y;
        return all;
      }, false);
      if (focused.get() !== name) return;
      headerOffset.set(Math.min(Math.max(y, 0), range));
      snapWhenIdle();
    },
    onBeginDrag: () => {
      cancelAnimation(drive);
      isTouched.set(true);
    },
    onEndDrag: ({ velocity }) => {
      isTouched.set(false);
      if (Math.abs(velocity?.y ?? 0) < 0.05) snap();
    },
    onMomentumEnd: snap,
  });

  useAnimatedReaction(
    () => drive.get(),
    (offset, before) => {
      const isNew = before !== null && offset !== before && offset >= 0;
      if (isNew && focused.get() === name) scrollTo(ref, 0, offset, false);
    },
  );
  useAnimatedReaction(
    () => move.get(),
    ({ tab, to, order }, before) => {
      if (tab === name && order !== before?.order) scrollTo(ref, 0, to, false);
    },
  );

  // A tab that is built late starts below the header as it is then.
  const [isPlaced, setPlaced] = useState(false);
  const onLayout = () => {
    if (isPlaced) return;
    setPlaced(true);
    const to = headerOffset.get();
    if (to > 0) move.set({ tab: name, to, order: move.get().order + 1 });
  };
  const touches = {
    onTouchStart: () => {
      cancelAnimation(drive);
      isTouched.set(true);
    },
    onTouchEnd: () => {
      isTouched.set(false);
      snapWhenIdle();
    },
    onWheel: () => cancelAnimation(drive),
  };

  return {
    ref,
    onScroll,
    onLayout,
    scrollEventThrottle: 16,
    scrollEnabled: tabs.yields !== 'all',
    ...(inBrowser ? touches : {}),
    // High enough to scroll the header away, however short the content.
    contentContainerStyle: [
      contentStyle,
      { paddingTop: tabs.topHeight, minHeight: tabs.height + range },
    ],
    scrollIndicatorInsets: { top: tabs.topHeight },
  };
}
