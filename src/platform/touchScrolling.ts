import type { View } from 'react-native';

/**
 * Keeps a browser from scrolling with a finger whose way inside the view belongs to a gesture.
 * Phones ask their gestures first.
 */
export const holdTouchScrolling =
  (_view: View, _isHeld: () => boolean): (() => void) =>
  () => {};
