import type { View } from 'react-native';

/** Takes the mouse wheel above the view away from the page. `distance` is in points, down is more. */
export const onMouseWheel =
  (_view: View, _listener: (distance: number) => void): (() => void) =>
  () => {};

/** In a wide window, lets the wheel beside the app's column scroll what is in it. */
export const scrollFromMargins =
  (_column: View | null): (() => void) =>
  () => {};
