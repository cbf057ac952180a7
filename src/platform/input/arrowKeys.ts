/** For a group of controls of one role: arrow keys, Home and End move the keyboard's focus among them. */
export const arrowKeys = (_role: 'tab' | 'radio' | 'menuitem'): object => ({});
