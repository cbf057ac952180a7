import type { View } from 'react-native';

/** Handles the mouse wheel over the view in place of the page. `distance` is in points, positive downwards. */
export const onMouseWheel =
  (_view: View, _listener: (distance: number) => void): (() => void) =>
  () => {};

/** Lets the wheel scroll the app's column also from the margins of a wide window. */
export const scrollFromMargins =
  (_column: View | null): (() => void) =>
  () => {};
