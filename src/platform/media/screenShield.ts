import { onScreenshot, protectScreen } from './screenCapture';

/** Returns a function that switches the protection on and off. It ends only what it has started itself. */
function createSwitch(): (isOn: boolean) => void {
  let endProtection: (() => void) | undefined;
  return (isOn) => {
    const wasOn = endProtection !== undefined;
    if (isOn === wasOn) return;
    endProtection?.();
    endProtection = isOn ? protectScreen() : undefined;
  };
}

const switchShield = createSwitch();
const switchSecureView = createSwitch();

/** Switches the protection against screenshots and recordings on or off. */
export const enabled = (isOn = true): void => switchShield(isOn);

/** Makes screenshots blank. The native module cannot show an image in them, so the path is ignored. */
export const enableSecureView = (_imagePath = ''): void => switchSecureView(true);
export const disableSecureView = (): void => switchSecureView(false);

export const addScreenshotListener = (listener: () => void) => ({ remove: onScreenshot(listener) });

export default { enabled, enableSecureView, disableSecureView, addScreenshotListener };
