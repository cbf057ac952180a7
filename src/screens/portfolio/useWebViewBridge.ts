import { type RefObject, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import type { WebViewHandle, WebViewMessage } from '@/platform/links/WebView';
import { isBridgeMessage, type PortfolioBridgeMessage } from './messages';
import { makeRateLimiter } from './rateLimiter';

const RATE_LIMIT_PER_SEC = 5;
/**
 * The longest accepted message in characters. Parsing a much longer one would freeze the screen.
 */
const MAX_MESSAGE_LENGTH = 1_000_000;

interface Options {
  webViewRef: RefObject<WebViewHandle | null>;
  /** A message that names another origin is dropped. */
  origin: string;
  handlers: Partial<Record<PortfolioBridgeMessage['type'], (payload: unknown) => void>>;
  /** The token that every message of this visit contains. */
  token: string;
}

function parse(data: unknown): unknown {
  if (typeof data !== 'string' || data.length > MAX_MESSAGE_LENGTH) return undefined;
  try {
    return JSON.parse(data);
  } catch {
    return undefined;
  }
}

/**
 * Exchanges messages with the page. A message from the page that fails a check is dropped silently,
 * and so is a message to the page that exceeds the rate limit.
 */
export function useWebViewBridge({ webViewRef, origin, handlers, token }: Options) {
  const [isAllowed] = useState(() => makeRateLimiter(RATE_LIMIT_PER_SEC));

  const send = useEvent((message: PortfolioBridgeMessage) => {
    if (isAllowed()) webViewRef.current?.postMessage(JSON.stringify({ ...message, token }));
  });

  const handleMessage = useEvent((event: WebViewMessage) => {
    if (event.origin !== undefined && event.origin !== origin) return;
    const message = parse(event.data);
    if (isBridgeMessage(message, token)) handlers[message.type]?.(message.payload);
  });

  return { send, handleMessage };
}
