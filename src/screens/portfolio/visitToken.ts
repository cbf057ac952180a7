import { useState } from 'react';
import { randomUuid } from '@/lib/uuid';

/**
 * Creates the token that every message has to contain. It is valid for one visit of the screen,
 * even after reloads of the page.
 */
export const useWebViewToken = (): string => useState(randomUuid)[0];

export const getWebviewTokenScript = (token: string): string =>
  `Object.defineProperty(window, '__WEBVIEW_TOKEN__', {
  value: ${JSON.stringify(token)}, writable: false, enumerable: false, configurable: false,
});
true;`;
