import { describe, expect, onTestFinished, test, vi } from 'vitest';
import * as inBrowser from './screenCapture';
// With the extension this is the phone's file. Without it, tests get the browser's.
import * as onPhone from './screenCapture.ts';
import shield from './screenShield';

const tags = vi.hoisted(() => new Set<string>());
const listeners = vi.hoisted(() => new Set<() => void>());
vi.mock('expo-screen-capture', () => ({
  preventScreenCaptureAsync: async (tag: string) => void tags.add(tag),
  allowScreenCaptureAsync: async (tag: string) => void tags.delete(tag),
  addScreenshotListener(listener: () => void) {
    listeners.add(listener);
    return { remove: () => listeners.delete(listener) };
  },
}));

describe.each([
  ['a phone', onPhone.protectScreen, () => tags.size > 0],
  ['the simulated phone', inBrowser.protectScreen, () => previewPhone?.isScreenProtected],
])('the screen of %s', (_name, protectScreen, isProtected) => {
  test('is protected until every caller has ended its protection', () => {
    const endFirst = protectScreen();
    const endSecond = protectScreen();
    endFirst();
    endFirst(); // A repeated call must not end the other protection.
    expect(isProtected()).toBe(true);
    endSecond();
    expect(isProtected()).toBe(false);
  });
});

test('screenshots are reported on a phone until the listener is removed, and never in a browser', () => {
  const phoneListener = vi.fn();
  const browserListener = vi.fn();
  const takeScreenshot = () => {
    for (const listener of listeners) listener();
  };
  const inBrowserSubscription = shield.addScreenshotListener(browserListener);
  // `shield` imports the browser's module. From here on it calls the phone's function.
  const replaced = vi.spyOn(inBrowser, 'onScreenshot').mockImplementation(onPhone.onScreenshot);
  onTestFinished(() => replaced.mockRestore());
  const onPhoneSubscription = shield.addScreenshotListener(phoneListener);
  takeScreenshot();
  onPhoneSubscription.remove();
  inBrowserSubscription.remove();
  takeScreenshot();
  expect(phoneListener).toHaveBeenCalledOnce();
  expect(browserListener).not.toHaveBeenCalled();
});
