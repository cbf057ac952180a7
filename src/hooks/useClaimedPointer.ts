import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import { claimPointer } from '@/platform/input/claimPointer';

/**
 * Reserves the finger or mouse for a gesture of the view while the returned value is true. The caller sets
 * that value.
 */
export function useClaimedPointer(view: RefObject<View | null>): SharedValue<boolean> {
  const isClaimed = useSharedValue(false);
  useEffect(
    () => (view.current ? claimPointer(view.current, () => isClaimed.get()) : undefined),
    [view, isClaimed],
  );
  return isClaimed;
}
