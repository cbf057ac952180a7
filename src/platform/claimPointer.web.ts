/*
 * Lets a view keep a drag for itself: moves made while `isClaimed` returns true lose their browser
 * default, and the click that follows is stopped before it reaches the view's children.
 */
import type { View } from 'react-native';

export function claimPointer(view: View, isClaimed: () => boolean): () => void {
  const element: unknown = view;
  if (!(element instanceof HTMLElement)) return () => {};
  let wasClaimed = false;
  const listening = new AbortController();
  const { signal } = listening;
  const start = () => {
    wasClaimed = false;
  };
  const move = (event: Event) => {
    if (!isClaimed()) return;
    wasClaimed = true;
    if (event.cancelable) event.preventDefault();
  };
  const click = (event: Event) => {
    if (wasClaimed) event.stopPropagation();
    wasClaimed = false;
  };
  element.addEventListener('pointerdown', start, { signal, capture: true });
  element.addEventListener('pointermove', move, { signal });
  // Browsers ignore `preventDefault` in a passive listener, so this one must be declared as not
  // passive.
  element.addEventListener('touchmove', move, { signal, passive: false });
  element.addEventListener('click', click, { signal, capture: true });
  return () => listening.abort();
}
