import type { View } from 'react-native';

/** For every opened view, the elements to which the focus may return when the view closes, best first. */
const returnTargets = new WeakMap<Element, HTMLElement[]>();

/** Returns the return targets of the innermost opened view that contains the element. */
function returnTargetsAround(element: Element | null): HTMLElement[] {
  if (!element) return [];
  return returnTargets.get(element) ?? returnTargetsAround(element.parentElement);
}

export function rememberFocus() {
  const focused = document.activeElement;
  const targets = returnTargetsAround(focused);
  const hasFocus = focused instanceof HTMLElement && focused !== document.body;
  const targetsOfView = hasFocus ? [focused, ...targets] : targets;

  return (view: View | null) => {
    const element: unknown = view;
    if (!(element instanceof HTMLElement)) return () => {};
    returnTargets.set(element, targetsOfView);
    // A field inside may have taken the focus already.
    if (!element.contains(document.activeElement)) element.focus({ preventScroll: true });
    return () => {
      // The elements beneath the view can take the focus only after it has left the page.
      setTimeout(() => {
        if (document.activeElement !== document.body) return;
        const target = targetsOfView.find(({ isConnected }) => isConnected);
        target?.focus({ preventScroll: true });
      });
    };
  };
}

export const keyboardFocus = (): unknown => document.querySelector(':focus-visible');

export function focusPage(page: View | null, lastFocused: unknown): () => void {
  const element: unknown = page;
  if (!(element instanceof HTMLElement)) return () => {};
  // The page can take the focus only after the previous page has gone.
  const timer = setTimeout(() => {
    const focused = document.activeElement;
    // A field, the tab bar or a sheet keeps the focus. Elements around this page, such as `body`, and
    // those on a hidden page give it up.
    const canTakeFocus =
      !focused || focused.contains(element) || focused.closest('[aria-hidden=true]');
    if (!canTakeFocus) return;
    if (lastFocused instanceof HTMLElement && !lastFocused.closest('[aria-hidden=true]')) {
      lastFocused.focus({ preventScroll: true });
      if (document.activeElement === lastFocused) return;
    }
    element.focus({ preventScroll: true });
  });
  return () => clearTimeout(timer);
}
