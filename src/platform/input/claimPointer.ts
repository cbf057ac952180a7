import type { View } from 'react-native';

/**
 * Keeps the browser from scrolling while a gesture holds the finger or mouse, and from clicking what
 * lies beneath when the gesture ends. On phones the gesture library does that by itself.
 */
export const claimPointer =
  (_view: View, _isClaimed: () => boolean): (() => void) =>
  () => {};
