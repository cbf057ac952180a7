import { interpolate, type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { useHeaderOffset } from './tabsContext';

// Parts of a header fade out over the first 50 points of its movement, however far it can move.
export const HEADER_FADE_DISTANCES = [0, 25, 50];
export const HEADER_FADE_OPACITIES = [1, 0.8, 0];

/** Returns a value that is interpolated from the header's offset on the UI thread. */
export function useHeaderInterpolation(distances: number[], values: number[]): SharedValue<number> {
  const offset = useHeaderOffset();
  return useDerivedValue(() => interpolate(offset.get(), distances, values, 'clamp'));
}
