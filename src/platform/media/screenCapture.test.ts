import { describe, expect, onTestFinished, test, vi } from 'vitest';
import * as inBrowser from './screenCapture';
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
  test('is protected until the last of its holders lets go', () => {
    const [first, second] = [protectScreen(), protectScreen()];
    first();
    first();
    expect(isProtected()).toBe(true);
    second();
    expect(isProtected()).toBe(false);
  });
});

test("a phone's screenshots are heard until the listener is removed; a browser's never", () => {
  const [heard, unheard] = [vi.fn(), vi.fn()];
  const takeScreenshot = () => {
    for (const listener of listeners) listener();
  };
  const silent = shield.addScreenshotListener(unheard);
  const phone = vi.spyOn(inBrowser, 'onScreenshot').mockImplementation(onPhone.onScreenshot);
  onTestFinished(() => phone.mockRestore());
  const subscription = shield.addScreenshotListener(heard);
  takeScreenshot();
  subscription.remove();
  silent.remove();
  takeScreenshot();
  expect([heard.mock.calls.length, unheard.mock.calls.length]).toEqual([1, 0]);
});
