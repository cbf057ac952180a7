import type { View } from 'react-native';

export function holdTouchScrolling(view: View, isHeld: () => boolean): () => void {
  const element: unknown = view;
  if (!(element instanceof HTMLElement)) return () => {};
  const hold = (event: TouchEvent) => {
    if (event.cancelable && isHeld()) event.preventDefault();
  };
  element.addEventListener('touchmove', hold, { passive: false });
  return () => element.removeEventListener('touchmove', hold);
}
