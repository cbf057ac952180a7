import { interpolate, type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { useHeaderOffset } from './tabsContext';

/** How parts of a header fade: over these points of screen, however far the header can move. */
export const FADING = [0, 25, 50];
export const FADED = [1, 0.8, 0];

/** A value that follows the distance by which the header has moved up, on the animation thread. */
export function useFollowing(distances: number[], values: number[]): SharedValue<number> {
  const offset = useHeaderOffset();
  return useDerivedValue(() => interpolate(offset.get(), distances, values, 'clamp'));
}
