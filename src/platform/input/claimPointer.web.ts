import type { View } from 'react-native';

/** An active gesture claims the pointer, which then scrolls nothing, and clicks nothing at the end. */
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
    if (isClaimed() && event.cancelable) event.preventDefault();
  };
  // This runs before the gesture ends, after which `isClaimed` returns false.
  const end = () => {
    wasClaimed = isClaimed();
  };
  const click = (event: Event) => {
    if (wasClaimed) event.stopPropagation();
    wasClaimed = false;
  };
  element.addEventListener('pointerdown', start, { signal, capture: true });
  element.addEventListener('pointerup', end, { signal, capture: true });
  element.addEventListener('touchmove', move, { signal, passive: false });
  element.addEventListener('click', click, { signal, capture: true });
  return () => listening.abort();
}
