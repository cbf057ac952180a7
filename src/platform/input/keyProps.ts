import type { GestureResponderEvent } from 'react-native';

/** What the key under the only finger types when the finger is lifted. */
let typeHeldKey: (() => void) | undefined;

const forgetHeldKey = () => {
  typeHeldKey = undefined;
};

/**
 * Returns the props of a keypad's key. People type with two thumbs, and touch the next key before they release the last
 * one. React Native and browsers follow only one press at a time, and would lose keys. So both are typed when the second
 * one is touched.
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
    // The presses of browsers and screen readers come without touches.
    if ('changedTouches' in nativeEvent) typeHeldKey?.();
    else type();
  },
  // These events follow `onPress`.
  onTouchEnd: forgetHeldKey,
  onTouchCancel: forgetHeldKey,
});
