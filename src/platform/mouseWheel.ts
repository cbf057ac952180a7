import type { View } from 'react-native';

/** Takes the mouse wheel above the view away from the page. `distance` is in points, down is more. */
export const onMouseWheel =
  (_view: View, _listener: (distance: number) => void): (() => void) =>
  () => {};
