import { render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { WebView, type WebViewHandle } from './WebView';

const ORIGIN = 'https://page.example';
afterEach(() => vi.restoreAllMocks());

function openFrame() {
  const ref = createRef<WebViewHandle>();
  const onMessage = vi.fn();
  const { unmount } = render(
    <WebView ref={ref} source={{ uri: 'about:blank' }} origin={ORIGIN} onMessage={onMessage} />,
  );
  const frame = screen.getByTitle<HTMLIFrameElement>('webview');
  return { view: ref.current, frame, page: frame.contentWindow as Window, onMessage, unmount };
}

test('messages pass only between the app and the page of the given origin, while the view is shown', () => {
  const { view, page, onMessage, unmount } = openFrame();
  const posted = vi.spyOn(page, 'postMessage').mockImplementation(() => {});
  view?.postMessage('addresses');
  expect(posted).toHaveBeenCalledExactlyOnceWith('addresses', ORIGIN);

  const send = (data: string, origin: string, source: Window) =>
    window.dispatchEvent(new MessageEvent('message', { data, origin, source }));
  send('own', ORIGIN, page);
  send('after a redirect', 'https://gateway.example', page);
  send('another window', ORIGIN, window);
  unmount();
  send('late', ORIGIN, page);
  expect(onMessage.mock.calls).toEqual([[{ data: 'own', origin: ORIGIN }]]);
});

test('the app can go back and forward, and reload the page', () => {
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
