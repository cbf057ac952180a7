import type { ViewStyle } from 'react-native';
import { inBrowser } from '@/platform/target';

/** What has faded away must neither be pressed by accident nor take the keyboard's focus. */
export const faded = (opacity: number): ViewStyle => {
  'worklet';
  const isGone = opacity === 0;
  if (inBrowser) return { opacity, visibility: isGone ? 'hidden' : 'inherit' } as ViewStyle;
  return { opacity, pointerEvents: isGone ? 'none' : 'auto' };
};
