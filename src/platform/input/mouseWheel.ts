import type { View } from 'react-native';

/**
 * Reports the mouse wheel over the view, where it no longer scrolls the page. `distance` is in points
 * and positive downwards.
 */
export const onMouseWheel =
  (_view: View, _listener: (distance: number) => void): (() => void) =>
  () => {};

/** Lets the mouse wheel scroll the app's column also while the pointer is beside it, in a wide window. */
export const scrollFromMargins =
  (_column: View | null): (() => void) =>
  () => {};
