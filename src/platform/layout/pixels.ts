import { PixelRatio } from 'react-native';

/** No eye tells more pixels to a point apart, and they would cost their download. */
const DENSEST = 3;

/** How many pixels an image needs to be sharp at this width in points. */
export const inPixels = (points: number): number =>
  Math.ceil(points * Math.min(PixelRatio.get(), DENSEST));
