import {
  addScreenshotListener,
  allowScreenCaptureAsync,
  disableAppSwitcherProtectionAsync,
  enableAppSwitcherProtectionAsync,
  preventScreenCaptureAsync,
} from 'expo-screen-capture';
import { target } from '../target';

let callCount = 0;
/** One tag for each call of `protectScreen` that has not ended yet. */
const activeTags = new Set<string>();

const logFailure = (change: Promise<void>) =>
  void change.catch((error) => debug.error('The screen protection could not be switched', error));

/**
 * Keeps the screen out of screenshots, recordings and the list of open apps until the returned
 * function is called. If several screens call this, the protection ends with the last of them.
 * This has not been tried on a device.
 */
export function protectScreen(): () => void {
  callCount += 1;
  const tag = `screen ${callCount}`;
  activeTags.add(tag);
  logFailure(preventScreenCaptureAsync(tag));
  // On Android `preventScreenCaptureAsync` also protects the list of open apps.
  if (target === 'ios' && activeTags.size === 1) logFailure(enableAppSwitcherProtectionAsync());
  return () => {
    if (!activeTags.delete(tag)) return;
    logFailure(allowScreenCaptureAsync(tag));
    if (target === 'ios' && activeTags.size === 0) logFailure(disableAppSwitcherProtectionAsync());
  };
}

/** Reports screenshots until the returned function is called. Android reports them from version 14 on. */
export function onScreenshot(listener: () => void): () => void {
  const subscription = addScreenshotListener(listener);
  return () => subscription.remove();
}
