import { useState } from 'react';
import { Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import { useEvent } from '@/hooks/useEvent';

const settling = { duration: 320, easing: Easing.bezier(0.2, 0.8, 0.2, 1) };

/**
 * Holds the position of a sheet that is always on the screen. While it is closed, it rests at the
 * bottom with only its top visible.
 */
export function useSheetPosition(height: number, restingHeight: number) {
  const [isOpen, setIsOpen] = useState(false);
  const openProgress = useSharedValue(0);
  const setOpen = useEvent((willBeOpen: boolean) => {
    setIsOpen(willBeOpen);
    openProgress.set(withTiming(willBeOpen ? 1 : 0, settling));
  });
  return {
    isOpen,
    /** How far the sheet is open, from 0 (at rest) to 1. */
    openProgress,
    /** Opens or closes the sheet with an animation. */
    setOpen,
    height,
    /** The distance in points between rest and open. It is a divisor, so never 0. */
    travel: Math.max(height - restingHeight, 1),
  };
}

export type SheetPosition = ReturnType<typeof useSheetPosition>;
