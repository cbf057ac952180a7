import { interpolate } from 'react-native-reanimated';

/** A rectangle within its parent, as the style of an absolutely positioned view. */
export interface Frame {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** The largest frame of this ratio of width to height that fits into the room, in its middle. */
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

/** On the way from one frame, at 0, to another, at 1. */
export function frameBetween(from: Frame, to: Frame, progress: number): Frame {
  'worklet';
  const of = (side: keyof Frame) => interpolate(progress, [0, 1], [from[side], to[side]]);
  return { left: of('left'), top: of('top'), width: of('width'), height: of('height') };
}
