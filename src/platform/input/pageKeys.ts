// On phones no key is reported.

/** Reports when Enter is pressed, unless the focused element handles it itself, as a button does. */
export const onEnterKey =
  (_listener: () => void): (() => void) =>
  () => {};

/** Reports the name of every key that is released anywhere on the page. */
export const onKeyReleased =
  (_listener: (key: string) => void): (() => void) =>
  () => {};

/**
 * Reports the name of every key that is pressed anywhere on the page. Use this where the order matters:
 * somebody who types fast may release the keys in another order.
 */
export const onKeyPressed =
  (_listener: (key: string) => void): (() => void) =>
  () => {};
