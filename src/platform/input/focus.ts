import type { View } from 'react-native';

/**
 * Remembers which element has the focus before a sheet or menu opens. The returned function moves the
 * focus into the opened view, and returns a function that gives the focus back to the remembered element.
 * If that was in another sheet or menu that is gone too, the element that had opened that one gets it.
 * Phones do all this by themselves.
 */
export const rememberFocus = () => (_view: View | null) => () => {};

/** Returns the element that has the keyboard's focus. `focusPage` needs it when the page is shown again. */
export const keyboardFocus = (): unknown => null;

/**
 * Gives the focus to a page that has come to the front: to the element that had the focus last on that
 * page, or else to the page itself, so that Tab and screen readers start there. The returned function
 * cancels this.
 */
export const focusPage = (_page: View | null, _lastFocused: unknown) => () => {};
