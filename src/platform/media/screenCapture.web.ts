import { simulatedPhone } from '../simulatedPhone';

/** A browser cannot prevent screenshots. The simulated phone only records that the protection is on. */
export const protectScreen = (): (() => void) => simulatedPhone?.screen.protect() ?? (() => {});

export const onScreenshot =
  (_listener: () => void): (() => void) =>
  () => {};
