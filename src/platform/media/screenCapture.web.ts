import { simulated } from '../simulated';

/** A browser cannot be kept from showing its page; the simulated phone only says what it would do. */
export const protectScreen = (): (() => void) => simulated?.screen.protect() ?? (() => {});

export const onScreenshot =
  (_listener: () => void): (() => void) =>
  () => {};
