// On phones no key is reported.

/** Reports when Enter is pressed, unless the focused element handles it itself, as a button does. */
export const onEnterKey =
  (_listener: () => void): (() => void) =>
  () => {};

/**
 * Reports the name of every key that is pressed anywhere on the page. Releases would not do: somebody who
 * types fast may release the keys in another order.
 */
export const onKeyPressed =
  (_listener: (key: string) => void): (() => void) =>
  () => {};
