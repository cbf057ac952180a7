import { afterEach, expect, test, vi } from 'vitest';
import { shareInBrowser } from './share.web';

afterEach(() => vi.unstubAllGlobals());

test.each<[boolean, string, object | undefined]>([
  [false, 'the browser has no share sheet', undefined],
  [false, 'the browser cannot share this', { canShare: () => false }],
  [true, 'the user shares it', { canShare: () => true, share: async () => {} }],
  [
    true,
    'the user closes the share sheet',
    { canShare: () => true, share: () => Promise.reject(new DOMException('', 'AbortError')) },
  ],
])('sharing returns %s if %s', async (isShared, _name, browser) => {
  vi.stubGlobal('navigator', browser ?? {});
  expect(await shareInBrowser({ message: 'Address' })).toBe(isShared);
});

test('sharing fails if the share sheet does not open', async () => {
  const share = () => Promise.reject(new DOMException('Refused', 'NotAllowedError'));
  vi.stubGlobal('navigator', { canShare: () => true, share });
  await expect(shareInBrowser({ message: 'Address' })).rejects.toThrow('Refused');
});

test('an app that ignores the title receives the message as its text', async () => {
  const share = vi.fn(async () => {});
  vi.stubGlobal('navigator', { canShare: () => true, share });
  await shareInBrowser({ message: 'Address' });
  expect(share).toHaveBeenCalledWith(expect.objectContaining({ text: 'Address' }));
});
