import type { View } from 'react-native';

/**
 * Keeps the browser from scrolling while a gesture is active (`isClaimed`), and from clicking the
 * element beneath the finger or mouse when the gesture ends. On phones the gesture library does that.
 */
export const claimPointer =
  (_view: View, _isClaimed: () => boolean): (() => void) =>
  () => {};
