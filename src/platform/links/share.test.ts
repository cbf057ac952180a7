import { afterEach, expect, test, vi } from 'vitest';
import { shareInBrowser } from './share.web';

afterEach(() => vi.unstubAllGlobals());

test.each<[string, object | undefined, boolean]>([
  ['has no share sheet', undefined, false],
  ['cannot share this', { canShare: () => false }, false],
  ['shares it', { canShare: () => true, share: async () => {} }, true],
  [
    'shows a sheet that the user closes',
    { canShare: () => true, share: () => Promise.reject(new DOMException('', 'AbortError')) },
    true,
  ],
])('a browser that %s', async (_name, browser, isShared) => {
  vi.stubGlobal('navigator', browser ?? {});
  expect(await shareInBrowser({ message: 'Address' })).toBe(isShared);
});

test('a share sheet that does not open is a failure', async () => {
  const share = () => Promise.reject(new DOMException('Refused', 'NotAllowedError'));
  vi.stubGlobal('navigator', { canShare: () => true, share });
  await expect(shareInBrowser({ message: 'Address' })).rejects.toThrow('Refused');
});
