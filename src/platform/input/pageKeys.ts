/** Reports Enter, pressed anywhere on the page. Phones have no such keys. */
export const onEnterKey =
  (_listener: () => void): (() => void) =>
  () => {};

/** Reports the name of every key that is released anywhere on the page. */
export const onKeyReleased =
  (_listener: (key: string) => void): (() => void) =>
  () => {};

/** Reports the name of every key that goes down anywhere on the page, which keeps the order of typing. */
export const onKeyPressed =
  (_listener: (key: string) => void): (() => void) =>
  () => {};
