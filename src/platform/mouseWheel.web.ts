import type { View } from 'react-native';

/** Points, for browsers that count in lines. */
const LINE = 16;

export function onMouseWheel(view: View, listener: (distance: number) => void): () => void {
  const element: unknown = view;
  if (!(element instanceof HTMLElement)) return () => {};
  const turn = (event: WheelEvent) => {
    // With Ctrl it zooms.
    if (event.ctrlKey) return;
    event.preventDefault();
    listener(event.deltaY * (event.deltaMode === event.DOM_DELTA_PIXEL ? 1 : LINE));
  };
  element.addEventListener('wheel', turn, { passive: false });
  return () => element.removeEventListener('wheel', turn);
}
