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

/** Not all browsers report the end of a scroll. It counts as ended after this time without a scroll event. */
const SCROLL_END_DELAY_MS = 160;

/** Returns the props with which a tab's list or scroll view moves the header and reports its scroll offset. */
export function useTabScroll(contentStyle: StyleProp<ViewStyle>) {
  const tabs = useTabsState();
  const {
    headerOffset,
    scrollOffsets,
    focusedName,
    targetOffset,
    scrollRequest,
    isTouched,
    maxHeaderOffset,
  } = tabs;
  const name = useContext(TabNameContext);
  const ref = useAnimatedRef<ScrollView>();
  const idleTimer = useSharedValue(0);

  const snap = () => {
    'worklet';
    if (focusedName.get() === name) snapHeader(tabs);
  };
  const snapWhenIdle = () => {
    'worklet';
    if (!inBrowser) return;
    clearTimeout(idleTimer.get());
    idleTimer.set(Number(setTimeout(snap, SCROLL_END_DELAY_MS)));
  };

  const onScroll = useAnimatedScrollHandler({
    onScroll: ({ contentOffset: { y } }) => {
      // Nothing listens to these offsets, so `false` turns the notification off.
      scrollOffsets.modify((all) => {
        'worklet';
        (all as Record<string, number>)[name] = y;
        return all;
      }, false);
      if (focusedName.get() !== name) return;
      headerOffset.set(Math.min(Math.max(y, 0), maxHeaderOffset));
      snapWhenIdle();
    },
    onBeginDrag: () => {
      cancelAnimation(targetOffset);
      isTouched.set(true);
    },
    onEndDrag: ({ velocity }) => {
      isTouched.set(false);
      if (Math.abs(velocity?.y ?? 0) < 0.05) snap();
    },
    onMomentumEnd: snap,
  });

  useAnimatedReaction(
    () => targetOffset.get(),
    (offset, before) => {
      const isNew = before !== null && offset !== before && offset >= 0;
      if (isNew && focusedName.get() === name) scrollTo(ref, 0, offset, false);
    },
  );
  useAnimatedReaction(
    () => scrollRequest.get(),
    ({ tab, to, order }, before) => {
      if (tab === name && order !== before?.order) scrollTo(ref, 0, to, false);
    },
  );

  // A tab that is mounted later scrolls to match the current position of the header.
  const [isAligned, setAligned] = useState(false);
  const onLayout = () => {
    if (isAligned) return;
    setAligned(true);
    const to = headerOffset.get();
    if (to > 0) scrollRequest.set({ tab: name, to, order: scrollRequest.get().order + 1 });
  };
  const browserHandlers = {
    onTouchStart: () => {
      cancelAnimation(targetOffset);
      isTouched.set(true);
    },
    onTouchEnd: () => {
      isTouched.set(false);
      snapWhenIdle();
    },
    onWheel: () => cancelAnimation(targetOffset),
  };

  return {
    ref,
    onScroll,
    onLayout,
    scrollEventThrottle: 16,
    scrollEnabled: tabs.sheetDrags !== 'all',
    ...(inBrowser ? browserHandlers : {}),
    // The content is always high enough to collapse the header.
    contentContainerStyle: [
      contentStyle,
      { paddingTop: tabs.topHeight, minHeight: tabs.height + maxHeaderOffset },
    ],
    scrollIndicatorInsets: { top: tabs.topHeight },
  };
}
