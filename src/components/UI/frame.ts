import { interpolate } from 'react-native-reanimated';

/** A rectangle within its parent, as the style of an absolutely positioned view. */
export interface Frame {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Returns the largest frame with this ratio of width to height that fits into `room`, centred. */
export function fitInto(room: Frame, ratio: number): Frame {
  const width = Math.min(room.width, room.height * ratio);
  const height = width / ratio;
  return {
    left: room.left + (room.width - width) / 2,
    top: room.top + (room.height - height) / 2,
    width,
    height,
  };
}

/** Interpolates between two frames: `progress` 0 gives the first one, and 1 the second. */
export function frameBetween(from: Frame, to: Frame, progress: number): Frame {
  'worklet';
  const of = (side: keyof Frame) => interpolate(progress, [0, 1], [from[side], to[side]]);
  return { left: of('left'), top: of('top'), width: of('width'), height: of('height') };
}
