import type { ViewStyle } from 'react-native';
import { inBrowser } from '@/platform/target';

/** Returns the style for an opacity. At 0 the view can neither be pressed nor focused. */
export const fadedStyle = (opacity: number): ViewStyle => {
  'worklet';
  const isGone = opacity === 0;
  if (inBrowser) return { opacity, visibility: isGone ? 'hidden' : 'inherit' } as ViewStyle;
  return { opacity, pointerEvents: isGone ? 'none' : 'auto' };
};
