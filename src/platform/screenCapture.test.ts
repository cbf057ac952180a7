import { describe, expect, test, vi } from 'vitest';
import { protectScreen as onSimulatedPhone } from './screenCapture';
import { protectScreen as onPhone } from './screenCapture.ts';

const tags = vi.hoisted(() => new Set<string>());
vi.mock('expo-screen-capture', () => ({
  preventScreenCaptureAsync: async (tag: string) => void tags.add(tag),
  allowScreenCaptureAsync: async (tag: string) => void tags.delete(tag),
}));

describe.each([
  ['a phone', onPhone, () => tags.size > 0],
  ['the simulated phone', onSimulatedPhone, () => previewPhone?.isScreenProtected],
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
