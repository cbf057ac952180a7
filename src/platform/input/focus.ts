import type { View } from 'react-native';

/**
 * Remembers what has the keyboard's focus, before a layer covers it. The result moves the focus into
 * a view of the layer, and what that gives returns it: to the same place or, if that is gone too, to
 * the one from which its own layer was opened. Phones do all this by themselves.
 */
export const rememberFocus = () => (_view: View | null) => () => {};

/** Remembers the button by which the keyboard leaves a page. */
export const keyboardPlace = (): unknown => null;

/**
 * Gives the focus to a page that has come to the front: to the place where it was left, or else to the
 * page as a whole, so that Tab and screen readers start there. The result calls it off.
 */
export const focusPage = (_page: View | null, _place: unknown) => () => {};
