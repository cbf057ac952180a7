/*
 * Turns header drags and wheel turns into values of `targetOffset`. `useTabScroll` reacts to that
 * value by scrolling the focused tab, and the resulting scroll event moves the header, so nothing
 * here sets `headerOffset`.
 */
import { useRef } from 'react';
import type { View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { cancelAnimation, useSharedValue, withDecay } from 'react-native-reanimated';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';
import { inBrowser } from '@/platform/target';
import { snapHeader } from './snapHeader';
import type { TabsState } from './tabsContext';

/** Makes drags and the mouse wheel on the header scroll the focused tab, since the header covers its top. */
export function useHeaderDrag(tabs: TabsState) {
  const { scrollOffsets, focusedName, targetOffset, isTouched, sheetDrags } = tabs;
  const view = useRef<View>(null);
  const claimsPointer = useClaimedPointer(view);
  const startOffset = useSharedValue(0);
  const currentOffset = () => {
    'worklet';
    return scrollOffsets.get()[focusedName.get()] ?? 0;
  };

  // With "down", the huge lower bound keeps a downward drag from activating this gesture, which
  // leaves it to the sheet.
  const gesture = Gesture.Pan()
    .enabled(sheetDrags !== 'all')
    .activeOffsetY([-8, sheetDrags === 'down' ? Number.MAX_SAFE_INTEGER : 8])
    .failOffsetX([-16, 16])
    .onStart(() => {
      cancelAnimation(targetOffset);
      claimsPointer.set(true);
      isTouched.set(true);
      // Updates subtract the finger's movement from this start: from 40, a drag 30 points up (-30)
      // gives 70.
      startOffset.set(currentOffset());
    })
    .onUpdate(({ translationY }) => targetOffset.set(Math.max(0, startOffset.get() - translationY)))
    .onEnd(({ velocityY }) => {
      // Must be cleared before the decay ends, because `snapHeader` does nothing while `isTouched`
      // is set.
      isTouched.set(false);
      const clamp: [number, number] = [0, Number.MAX_SAFE_INTEGER];
      targetOffset.set(
        withDecay({ velocity: -velocityY, clamp }, (hasEnded) => {
          // A decay that was cancelled, for example by a new drag, must not snap.
          if (hasEnded) snapHeader(tabs);
        }),
      );
    })
    .onFinalize(() => {
      claimsPointer.set(false);
      isTouched.set(false);
    });
  const wheel = {
    onWheel: ({ deltaY }: { deltaY: number }) =>
      targetOffset.set(Math.max(0, currentOffset() + deltaY)),
  };
  return { view, gesture, wheel: inBrowser && sheetDrags !== 'all' ? wheel : {} };
}
