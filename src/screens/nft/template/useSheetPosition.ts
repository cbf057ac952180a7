import { useState } from 'react';
import { Easing, useSharedValue, withTiming } from 'react-native-reanimated';
import { useEvent } from '@/hooks/useEvent';

const settling = { duration: 320, easing: Easing.bezier(0.2, 0.8, 0.2, 1) };

/** A sheet that never closes: it rests with its top in view, or is open to its full height. */
export function useSheetPosition(height: number, restingHeight: number) {
  const [isOpen, setOpen] = useState(false);
  const opened = useSharedValue(0);
  const moveTo = useEvent((isToOpen: boolean) => {
    setOpen(isToOpen);
    opened.set(withTiming(isToOpen ? 1 : 0, settling));
  });
  return {
    isOpen,
    /** From 0, at rest, to 1. */
    opened,
    moveTo,
    height,
    /** The way between the two positions, in points. */
    travel: Math.max(height - restingHeight, 1),
  };
}

export type SheetPosition = ReturnType<typeof useSheetPosition>;
