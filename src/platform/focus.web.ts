import type { View } from 'react-native';

// A page that becomes inert drops its focus before anything else hears of the layer above it.
let lastFocused: Element | null = null;
document.addEventListener('focusin', ({ target }) => {
  lastFocused = target instanceof Element ? target : null;
});

/** Of every view that took the focus: the places to which it may return, nearest first. */
const homesOf = new WeakMap<Element, HTMLElement[]>();

function homesAround(element: Element | null): HTMLElement[] {
  if (!element) return [];
  return homesOf.get(element) ?? homesAround(element.parentElement);
}

export function borrowFocus(view: View): () => void {
  const element: unknown = view;
  if (!(element instanceof HTMLElement)) return () => {};
  const opener = lastFocused instanceof HTMLElement ? [lastFocused] : [];
  const homes = [...opener, ...homesAround(lastFocused)];
  homesOf.set(element, homes);
  if (!element.contains(document.activeElement)) element.focus({ preventScroll: true });

  return () => {
    // What lies beneath can take the focus when the layer has left the page.
    setTimeout(() => {
      if (document.activeElement !== document.body) return;
      homes.find((home) => home.isConnected)?.focus({ preventScroll: true });
    });
  };
}
