import { PixelRatio } from 'react-native';

/** More pixels per point are not visible, and would make the download larger. */
const MAX_DENSITY = 3;

/** Returns how many pixels wide an image must be to look sharp at this width in points. */
export const inPixels = (points: number): number =>
  Math.ceil(points * Math.min(PixelRatio.get(), MAX_DENSITY));
