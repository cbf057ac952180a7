import { withTiming } from 'react-native-reanimated';
import type { TabsState } from './tabsContext';

/** Opens or collapses a half-open header after it was released. */
export function snapHeader(tabs: TabsState): void {
  'worklet';
  const { offsets, focused, targetOffset, isTouched, snapThreshold, range } = tabs;
  const offset = offsets.get()[focused.get()] ?? 0;
  const isBetween = offset > 0 && offset < range;
  if (snapThreshold === undefined || !isBetween || isTouched.get()) return;
  targetOffset.set(offset);
  targetOffset.set(withTiming(offset < range * snapThreshold ? 0 : range, { duration: 200 }));
}
