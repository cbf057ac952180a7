import { Keyboard } from 'react-native';

/** What a `Pressable` needs in the browser to feel as on a phone, and to serve the keyboard. */
export const pressableProps = {};

/** The same for a link within a text. */
export const onLinkKey = (_open: () => void) => ({});

/** For a row whose content reaches its edges: the frame of the keyboard's focus keeps clear of it. */
export const wideFocusRing = {};

/** For a text field: with a computer's keyboard, Enter leaves the focus in it. */
export const keepFocusOnSubmit = {};

/** The same where a form is submitted: closes the keys on the screen, if there are any. */
export const dismissScreenKeyboard = (): void => Keyboard.dismiss();

/** The same for a field of several lines, in which Enter submits. */
export const submitOnEnter = (_submit: () => void) => ({});

/** Whether a press is the second click of a double click. */
export const isSecondClick = (_press: { nativeEvent: object }): boolean => false;
