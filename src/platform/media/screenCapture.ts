import {
  addScreenshotListener,
  allowScreenCaptureAsync,
  disableAppSwitcherProtectionAsync,
  enableAppSwitcherProtectionAsync,
  preventScreenCaptureAsync,
} from 'expo-screen-capture';
import { target } from '../target';

let calls = 0;
const holders = new Set<string>();

const quietly = (work: Promise<void>) =>
  void work.catch((error) => debug.error('The screen protection could not be switched', error));

/**
 * Keeps the screen out of screenshots, recordings and the list of open apps until the returned
 * function is called. Several screens may ask at once: the protection ends with the last of them.
 * This has not been tried on a device.
 */
export function protectScreen(): () => void {
  calls += 1;
  const holder = `screen ${calls}`;
  holders.add(holder);
  quietly(preventScreenCaptureAsync(holder));
  // On Android the protection covers the list of open apps by itself.
  if (target === 'ios' && holders.size === 1) quietly(enableAppSwitcherProtectionAsync());
  return () => {
    if (!holders.delete(holder)) return;
    quietly(allowScreenCaptureAsync(holder));
    if (target === 'ios' && holders.size === 0) quietly(disableAppSwitcherProtectionAsync());
  };
}

/** Reports the user's screenshots until the returned function is called. Android tells from version 14 on. */
export function onScreenshot(listener: () => void): () => void {
  const subscription = addScreenshotListener(listener);
  return () => subscription.remove();
}
