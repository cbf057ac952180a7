import type { View } from 'react-native';

/**
 * While a gesture has the finger or mouse, the browser does not scroll with it, and at its end it
 * does not press what lies beneath. On phones gestures have that by themselves.
 */
export const claimPointer =
  (_view: View, _isClaimed: () => boolean): (() => void) =>
  () => {};
