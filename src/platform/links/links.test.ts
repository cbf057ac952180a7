import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { links as inBrowser } from './links';
// With the extension this is the phone's file. Without it, tests get the browser's.
import { links as onPhone } from './links.ts';

const page = 'https://example.org/terms?a=1';
const open = vi.fn<typeof window.open>(() => null);
beforeEach(() => void vi.spyOn(window, 'open').mockImplementation(open));
afterEach(() => {
  vi.restoreAllMocks();
  open.mockClear();
});

describe.each([
  ['in the browser', inBrowser],
  ['on a phone', onPhone],
])('links %s', (_name, links) => {
  test('open a web page', async () => {
    await links.open(page);
    await links.openInApp(page);
    await links.openInApp(page, { asSheet: true });
    expect(open.mock.calls.map(([url]) => url)).toEqual([page, page, page]);
  });

  test.each([
    'javascript:alert(1)',
    ' JavaScript:alert(1)',
    'java\nscript:alert(1)',
    'data:text/html,<script>alert(1)</script>',
    'file:///etc/passwd',
  ])('with an unsafe scheme are refused: %j', async (url) => {
    await expect(links.open(url)).rejects.toThrow('not opened');
    await expect(links.openInApp(url)).rejects.toThrow('not opened');
    expect(open).not.toHaveBeenCalled();
  });
});

test('links reach the running app on the simulated phone until it stops listening', async () => {
  const listener = vi.fn();
  const stop = inBrowser.onLink(listener);
  previewPhone?.openLink('norvix:abc');
  stop();
  previewPhone?.openLink('norvix:def');
  expect(listener.mock.calls).toEqual([['norvix:abc']]);
  expect(await inBrowser.launchLink()).toBeNull();
});
