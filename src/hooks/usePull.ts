import type { RefObject } from 'react';
import type { View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { useClaimedPointer } from './useClaimedPointer';

interface Pull {
  /** The view that the gesture belongs to. */
  view: RefObject<View | null>;
  isEnabled: boolean;
  /** Whether a pull may begin here, in points of the view. What scrolls has its own way down first. */
  canStart: (y: number) => boolean;
  /** How far the finger has come down. */
  onPull: (distance: number) => void;
  onRelease: (distance: number) => void;
}

/** The finger must come this far before it is clear where it goes. */
const SLOP = 6;

/**
 * A gesture that pulls something down by finger or mouse, also out of a list at its top.
 * The functions are worklets.
 */
export function usePull({ view, isEnabled, canStart, onPull, onRelease }: Pull) {
  const start = useSharedValue({ x: 0, y: 0, isFree: false });
  const isPulled = useClaimedPointer(view);

  return Gesture.Pan()
    .enabled(isEnabled)
    .manualActivation(true)
    .onTouchesDown(({ allTouches: [finger] }) => {
      if (!finger) return;
      start.set({ x: finger.absoluteX, y: finger.absoluteY, isFree: canStart(finger.y) });
    })
    .onTouchesMove(({ allTouches: [finger] }, manager) => {
      if (!finger || isPulled.get()) return;
      const { x, y, isFree } = start.get();
      const down = finger.absoluteY - y;
      const aside = Math.abs(finger.absoluteX - x);
      if (Math.max(Math.abs(down), aside) < SLOP) return;
      if (isFree && down > aside) {
        isPulled.set(true);
        manager.activate();
      } else {
        manager.fail();
      }
    })
    .onUpdate(({ absoluteY }) => onPull(Math.max(0, absoluteY - start.get().y - SLOP)))
    .onEnd(({ absoluteY }) => onRelease(absoluteY - start.get().y))
    .onFinalize(() => isPulled.set(false));
}
