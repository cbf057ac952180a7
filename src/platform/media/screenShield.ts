import { onScreenshot, protectScreen } from './screenCapture';

/** Returns a switch of its own for the protection: switching it off leaves those of others on. */
function protectionSwitch(): (isOn: boolean) => void {
  let release: (() => void) | undefined;
  return (isOn) => {
    if (isOn === (release !== undefined)) return;
    release?.();
    release = isOn ? protectScreen() : undefined;
  };
}

const switchShield = protectionSwitch();
const switchSecureView = protectionSwitch();

/** Switches the protection against screen capture, for code outside of screens. */
export const enabled = (isOn = true): void => switchShield(isOn);

/** A capture shows a blank screen. The path is ignored, since the native module cannot show an image. */
export const enableSecureView = (_imagePath = ''): void => switchSecureView(true);
export const disableSecureView = (): void => switchSecureView(false);

export const addScreenshotListener = (listener: () => void) => ({ remove: onScreenshot(listener) });

export default { enabled, enableSecureView, disableSecureView, addScreenshotListener };
