import { onScreenshot, protectScreen } from './screenCapture';

/** One holder of the protection: switching it off leaves that of the others on. */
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

/** The protection against capture, for code that is no screen. */
export const enabled = (isOn = true): void => switchShield(isOn);

/** A capture shows a blank screen, whatever the path: the phone's module can put no image there. */
export const enableSecureView = (_imagePath = ''): void => switchSecureView(true);
export const disableSecureView = (): void => switchSecureView(false);

export const addScreenshotListener = (listener: () => void) => ({ remove: onScreenshot(listener) });

export default { enabled, enableSecureView, disableSecureView, addScreenshotListener };
