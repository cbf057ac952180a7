import type { View } from 'react-native';

/** For every view that took the focus, the elements to which it may return, nearest first. */
const homesOf = new WeakMap<Element, HTMLElement[]>();

function homesAround(element: Element | null): HTMLElement[] {
  if (!element) return [];
  return homesOf.get(element) ?? homesAround(element.parentElement);
}

export function rememberFocus() {
  const focused = document.activeElement;
  const own = focused instanceof HTMLElement && focused !== document.body ? [focused] : [];
  const homes = [...own, ...homesAround(focused)];

  return (view: View | null) => {
    const element: unknown = view;
    if (!(element instanceof HTMLElement)) return () => {};
    homesOf.set(element, homes);
    // A field inside may have taken the focus already.
    if (!element.contains(document.activeElement)) element.focus({ preventScroll: true });
    return () => {
      // What lies beneath can take the focus when the layer has left the page.
      setTimeout(() => {
        if (document.activeElement !== document.body) return;
        homes.find((home) => home.isConnected)?.focus({ preventScroll: true });
      });
    };
  };
}

export const keyboardFocus = (): unknown => document.querySelector(':focus-visible');

export function focusPage(page: View | null, place: unknown): () => void {
  const element: unknown = page;
  if (!(element instanceof HTMLElement)) return () => {};
  // The page can take the focus once the one before it has gone.
  const timer = setTimeout(() => {
    const focused = document.activeElement;
    // A field, the tab bar or a sheet keeps the focus. A page around this one passes it on.
    const isFree = !focused || focused.contains(element) || focused.closest('[aria-hidden=true]');
    if (!isFree) return;
    if (place instanceof HTMLElement && !place.closest('[aria-hidden=true]')) {
      place.focus({ preventScroll: true });
      if (document.activeElement === place) return;
    }
    element.focus({ preventScroll: true });
  });
  return () => clearTimeout(timer);
}
