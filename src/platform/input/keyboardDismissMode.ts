import { inBrowser } from '../target';

/**
 * On phones, dragging a page closes the on-screen keyboard. In a browser any scrolling would take the focus from the
 * field in which the user types, even when the browser scrolls to that field or a search shortens the list.
 */
export const keyboardDismissMode = inBrowser ? 'none' : 'on-drag';
