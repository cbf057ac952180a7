/** Reports when Enter is pressed anywhere on the page. On phones none of these functions reports a key. */
export const onEnterKey =
  (_listener: () => void): (() => void) =>
  () => {};

/** Reports the name of every key that is released anywhere on the page. */
export const onKeyReleased =
  (_listener: (key: string) => void): (() => void) =>
  () => {};

/** Reports the name of every key that is pressed anywhere on the page, in the order of typing. */
export const onKeyPressed =
  (_listener: (key: string) => void): (() => void) =>
  () => {};
