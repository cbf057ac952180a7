import { useRef } from 'react';
import type { View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { scheduleOnRN } from 'react-native-worklets';
import { useClaimedPointer } from '@/hooks/useClaimedPointer';
import { usePull } from '@/hooks/usePull';
import { THRESHOLD } from '@/platform/layout/constants';
import { inBrowser } from '@/platform/target';
import type { SheetPosition } from './useSheetPosition';

/** After this time without a wheel event, the next one counts as a new turn of the wheel. */
const WHEEL_PAUSE_MS = 200;

/**
 * Handles the gestures that open a sheet by pulling it up, and that close it by pulling it down
 * while its content is scrolled to the start.
 */
export function useSheetDrag(sheet: SheetPosition, isAtStart: boolean) {
  const { isOpen, openProgress, travel, setOpen } = sheet;
  const view = useRef<View>(null);
  const isPointerClaimed = useClaimedPointer(view);

  const lift = Gesture.Pan()
    .enabled(!isOpen)
    .activeOffsetY([-8, 8])
    .failOffsetX([-16, 16])
    .onStart(() => isPointerClaimed.set(true))
    .onUpdate(({ translationY }) =>
      openProgress.set(Math.min(Math.max(-translationY / travel, 0), 1)),
    )
    .onEnd(({ translationY, velocityY }) =>
      scheduleOnRN(setOpen, -translationY > THRESHOLD || velocityY < -500),
    )
    .onFinalize(() => isPointerClaimed.set(false));

  const lower = usePull({
    view,
    isEnabled: isOpen,
    canStart: () => {
      'worklet';
      return isAtStart;
    },
    onPull: (distance) => {
      'worklet';
      openProgress.set(Math.max(1 - distance / travel, 0));
    },
    onRelease: (distance) => {
      'worklet';
      scheduleOnRN(setOpen, distance <= THRESHOLD);
    },
  });

  const lastWheel = useRef(0);
  function onWheel({ deltaY, timeStamp }: { deltaY: number; timeStamp: number }) {
    const isNewTurn = timeStamp - lastWheel.current > WHEEL_PAUSE_MS;
    lastWheel.current = timeStamp;
    if (deltaY > 0 && !isOpen) setOpen(true);
    // The turn that scrolls the content back to its start must not close the sheet, too.
    if (deltaY < 0 && isOpen && isAtStart && isNewTurn) setOpen(false);
  }

  return { view, gesture: Gesture.Race(lift, lower), wheel: inBrowser ? { onWheel } : {} };
}
