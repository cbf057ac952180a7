import { target } from '@/platform/target';
import type { WebLoginRequest } from '@/types/signingRequests';

let request: WebLoginRequest | undefined;

/** Must run before the navigator changes the URL. */
export function detectLoginRequest(): void {
  if (target === 'web' && globalThis.opener && location.pathname === '/login') {
    request = { kind: 'webLogin', url: document.referrer };
  }
}

/** Returns the request of the site that has opened this window, but only at the first call. */
export function takeLoginRequest(): WebLoginRequest | undefined {
  const taken = request;
  request = undefined;
  return taken;
}

/** Sends a message to the site that has opened this window, if there is one. */
export const tellOpener = (message: { type: 'close' | 'loginSuccess'; data?: object }): void =>
  globalThis.opener?.postMessage(JSON.stringify(message), '*');
