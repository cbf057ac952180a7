import { Keyboard } from 'react-native';

// Only browsers need these props, so most of them are empty here.

/** Props with which a `Pressable` behaves in the browser as on a phone, and works with the keyboard. */
export const pressableProps = {};

/** Returns the props with which Enter opens a link within a text. */
export const openOnEnter = (_open: () => void) => ({});

/** Props of a row whose content reaches its edges. They draw the focus ring outside of the content. */
export const wideFocusRing = {};

/** Props of a text field that keeps the focus when Enter is pressed on a computer's keyboard. */
export const keepFocusOnSubmit = {};

/** Closes the on-screen keyboard when a form is submitted. On a computer the field keeps the focus. */
export const dismissScreenKeyboard = (): void => Keyboard.dismiss();

/** Returns the props of a field with several lines in which Enter submits. */
export const submitOnEnter = (_submit: () => void) => ({});

/** Returns whether a press is the second click of a double click. */
export const isSecondClick = (_press: { nativeEvent: object }): boolean => false;
