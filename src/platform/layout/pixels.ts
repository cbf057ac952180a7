import { PixelRatio } from 'react-native';

/** Nobody sees more pixels per point, but they would make the download larger. */
const MAX_DENSITY = 3;

/** Returns how many pixels wide an image must be to look sharp at this width in points. */
export const inPixels = (points: number): number =>
  Math.ceil(points * Math.min(PixelRatio.get(), MAX_DENSITY));
