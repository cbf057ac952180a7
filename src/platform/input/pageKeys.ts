/** Tells of Enter, pressed anywhere on the page. Phones have no such keys. */
export const onEnterKey =
  (_listener: () => void): (() => void) =>
  () => {};

/** Tells the name of every key that is let go anywhere on the page. */
export const onKeyReleased =
  (_listener: (key: string) => void): (() => void) =>
  () => {};

/** Tells the name of every key when it goes down, anywhere on the page: in the order of typing. */
export const onKeyPressed =
  (_listener: (key: string) => void): (() => void) =>
  () => {};
