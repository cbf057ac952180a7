import { useRef } from 'react';
import type { View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';
import { target } from '@/platform/target';

interface Swipe {
  tabCount: number;
  width: number;
  /** The index of the visible tab, with a fraction during the change from one to the next. */
  position: SharedValue<number>;
  /** Called with the index of the neighbouring tab that is about to appear. */
  onStart: (index: number) => void;
  /** Called with the index of the tab on which the swipe ends, which may be the one where it began. */
  onEnd: (index: number) => void;
}

/** Lets a horizontal swipe change the tab, except on the web target. */
export function useTabSwipe({ tabCount, width, position, onStart, onEnd }: Swipe) {
  const view = useRef<View>(null);
  const claimsPointer = useClaimedPointer(view);
  const startIndex = useSharedValue(0);
  const gesture = Gesture.Pan()
    .enabled(target !== 'web' && tabCount > 1)
    .activeOffsetX([-18, 18])
    .failOffsetY([-12, 12])
    .onStart(({ translationX }) => {
      claimsPointer.set(true);
      startIndex.set(Math.round(position.get()));
      scheduleOnRN(onStart, startIndex.get() - Math.sign(translationX));
    })
    .onUpdate(({ translationX }) => {
      position.set(Math.min(Math.max(startIndex.get() - translationX / width, 0), tabCount - 1));
    })
    .onEnd(({ translationX, velocityX }) => {
      const changesTab = Math.abs(translationX) > width / 2 || Math.abs(velocityX) > 500;
      const to = changesTab ? startIndex.get() - Math.sign(translationX) : startIndex.get();
      scheduleOnRN(onEnd, Math.min(Math.max(to, 0), tabCount - 1));
    })
    .onFinalize(() => claimsPointer.set(false));
  return { view, gesture };
}
