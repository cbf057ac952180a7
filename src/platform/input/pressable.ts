import { type GestureResponderEvent, Keyboard } from 'react-native';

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

/** What the key under the only finger types when the finger is lifted. */
let typeHeldKey: (() => void) | undefined;

const forgetHeldKey = () => {
  typeHeldKey = undefined;
};

/**
 * Returns the props of a keypad's key. People type with two thumbs, and touch the next key before they release the last
 * one. React Native follows only one press at a time, and would lose the second key. So both keys are typed when the
 * second one is touched.
 */
export const keyProps = (type: () => void) => ({
  onTouchStart({ nativeEvent }: GestureResponderEvent) {
    if (nativeEvent.touches.length === 1) {
      typeHeldKey = type;
      return;
    }
    typeHeldKey?.();
    forgetHeldKey();
    type();
  },
  onPress({ nativeEvent }: GestureResponderEvent) {
    // The presses of screen readers come without touches.
    if ('changedTouches' in nativeEvent) typeHeldKey?.();
    else type();
  },
  // These events follow `onPress`.
  onTouchEnd: forgetHeldKey,
  onTouchCancel: forgetHeldKey,
});
