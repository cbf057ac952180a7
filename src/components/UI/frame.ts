import { interpolate } from 'react-native-reanimated';

/** A rectangle within its parent, as the style of an absolutely positioned view. */
export interface Frame {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Returns the largest frame with this ratio of width to height that fits into `outer`, centred in it. */
export function fitInto(outer: Frame, ratio: number): Frame {
  const width = Math.min(outer.width, outer.height * ratio);
  const height = width / ratio;
  return {
    left: outer.left + (outer.width - width) / 2,
    top: outer.top + (outer.height - height) / 2,
    width,
    height,
  };
}

/** Interpolates between two frames: `progress` 0 gives the first one, and 1 the second. */
export function frameBetween(from: Frame, to: Frame, progress: number): Frame {
  'worklet';
  const interpolateSide = (side: keyof Frame) =>
    interpolate(progress, [0, 1], [from[side], to[side]]);
  return {
    left: interpolateSide('left'),
    top: interpolateSide('top'),
    width: interpolateSide('width'),
    height: interpolateSide('height'),
  };
}
