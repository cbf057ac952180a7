import type { View } from 'react-native';

/**
 * Remembers which element has the focus before a layer covers it. The returned function moves the
 * focus into a view of that layer, and returns a function that gives it back: to the same element or,
 * if that is gone, to the one from which its own layer was opened. Phones do all this by themselves.
 */
export const rememberFocus = () => (_view: View | null) => () => {};

/** Returns the element that has the keyboard's focus, for `focusPage` when the page is shown again. */
export const keyboardFocus = (): unknown => null;

/**
 * Gives the focus to a page that has come to the front: to the element that had it there last, or else
 * to the page itself, so that Tab and screen readers start there. The returned function cancels this.
 */
export const focusPage = (_page: View | null, _place: unknown) => () => {};
