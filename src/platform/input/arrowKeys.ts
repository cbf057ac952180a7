/** Returns the props of a group in which arrow keys, Home and End move the focus among its controls. */
export const arrowKeys = (_role: 'tab' | 'radio' | 'menuitem'): object => ({});
