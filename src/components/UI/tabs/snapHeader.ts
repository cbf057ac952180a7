import { withTiming } from 'react-native-reanimated';
import type { TabsState } from './tabsContext';

/** Opens or collapses a header that was released half open. */
export function snapHeader(tabs: TabsState): void {
  'worklet';
  const { scrollOffsets, focusedName, targetOffset, isTouched, snapThreshold, maxHeaderOffset } =
    tabs;
  const offset = scrollOffsets.get()[focusedName.get()] ?? 0;
  const isBetween = offset > 0 && offset < maxHeaderOffset;
  if (snapThreshold === undefined || !isBetween || isTouched.get()) return;
  // The animation starts from the value that is set here.
  targetOffset.set(offset);
  targetOffset.set(
    withTiming(offset < maxHeaderOffset * snapThreshold ? 0 : maxHeaderOffset, { duration: 200 }),
  );
}
