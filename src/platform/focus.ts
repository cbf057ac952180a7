import type { View } from 'react-native';

/**
 * Moves the keyboard's focus into the view. The result gives it back to what had it before, or to
 * what had opened that, if it is gone too. Phones do both by themselves.
 */
export const borrowFocus =
  (_view: View): (() => void) =>
  () => {};
