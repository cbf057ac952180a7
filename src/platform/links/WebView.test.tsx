import { render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { WebView, type WebViewHandle } from './WebView';

const ORIGIN = 'https://page.example';
afterEach(() => vi.restoreAllMocks());

function openFrame() {
  const [ref, onMessage] = [createRef<WebViewHandle>(), vi.fn()];
  const source = { uri: 'about:blank' };
  const { unmount } = render(<WebView {...{ ref, source, onMessage }} origin={ORIGIN} />);
  const frame = screen.getByTitle<HTMLIFrameElement>('webview');
  return { view: ref.current, frame, page: frame.contentWindow as Window, onMessage, unmount };
}

test('a frame talks with its own page only, and only while it is shown', () => {
  const { view, page, onMessage, unmount } = openFrame();
  const posted = vi.spyOn(page, 'postMessage').mockImplementation(() => {});
  view?.postMessage('addresses');
  expect(posted).toHaveBeenCalledExactlyOnceWith('addresses', ORIGIN);

  const say = (data: string, origin: string, source: Window) =>
    window.dispatchEvent(new MessageEvent('message', { data, origin, source }));
  say('own', ORIGIN, page);
  say('after a redirect', 'https://gateway.example', page);
  say('another window', ORIGIN, window);
  unmount();
  say('late', ORIGIN, page);
  expect(onMessage.mock.calls).toEqual([[{ data: 'own', origin: ORIGIN }]]);
});

test('its owner can go back and forward, and reload the page', () => {
  const { view, frame } = openFrame();
  const steps: string[] = [];
  for (const step of ['back', 'forward'] as const) {
    vi.spyOn(history, step).mockImplementation(() => void steps.push(step));
  }
  vi.spyOn(frame, 'setAttribute').mockImplementation((_, uri) => void steps.push(uri));
  view?.goBack();
  view?.goForward();
  view?.reload();
  expect(steps).toEqual(['back', 'forward', 'about:blank']);
});
