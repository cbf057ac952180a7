import type { RefObject } from 'react';
import type { View } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';
import { useClaimedPointer } from './useClaimedPointer';

interface Pull {
  /** The view that the gesture belongs to. */
  view: RefObject<View | null>;
  isEnabled: boolean;
  /**
   * Tells whether a pull may begin at this distance from the view's top edge. It may
   * not begin within a scrolled list.
   */
  canStart: (y: number) => boolean;
  /** Receives how far the finger has moved down since the pull began. */
  onPull: (distance: number) => void;
  /** Receives how far the finger has moved down since it touched the view. */
  onRelease: (distance: number) => void;
}

/** The finger must move this far before its direction is clear. */
const TOUCH_SLOP = 6;

/**
 * Creates a gesture that pulls something down by finger or mouse, even from within a list that is
 * at its top. On phones the functions must be worklets.
 */
export function usePull({ view, isEnabled, canStart, onPull, onRelease }: Pull) {
  const start = useSharedValue({ x: 0, y: 0, canPull: false });
  // While this is true, the finger is reserved for this gesture.
  const isPulled = useClaimedPointer(view);

  return Gesture.Pan()
    .enabled(isEnabled)
    .manualActivation(true)
    .onTouchesDown(({ allTouches: [finger] }) => {
      if (!finger) return;
      start.set({ x: finger.absoluteX, y: finger.absoluteY, canPull: canStart(finger.y) });
    })
    .onTouchesMove(({ allTouches: [finger] }, manager) => {
      if (!finger || isPulled.get()) return;
      const { x, y, canPull } = start.get();
      const down = finger.absoluteY - y;
      const aside = Math.abs(finger.absoluteX - x);
      if (Math.max(Math.abs(down), aside) < TOUCH_SLOP) return;
      if (canPull && down > aside) {
        isPulled.set(true);
        manager.activate();
      } else {
        manager.fail();
      }
    })
    .onUpdate(({ absoluteY }) => onPull(Math.max(0, absoluteY - start.get().y - TOUCH_SLOP)))
    .onEnd(({ absoluteY }) => onRelease(absoluteY - start.get().y))
    .onFinalize(() => isPulled.set(false));
}
