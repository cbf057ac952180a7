import { target } from '@/platform/target';
import type { WebLoginRequest } from '@/types/signingRequests';

let request: WebLoginRequest | undefined;

/** Must run before the navigator rewrites the address. */
export function noticeLoginWindow(): void {
  if (target === 'web' && globalThis.opener && location.pathname === '/login') {
    request = { kind: 'webLogin', url: document.referrer };
  }
}

/** The question of the site that has opened this window. It is asked once. */
export function takeLoginRequest(): WebLoginRequest | undefined {
  const taken = request;
  request = undefined;
  return taken;
}

/** Tells the site that has opened this window, if one has. */
export const tellOpener = (message: { type: 'close' | 'loginSuccess'; data?: object }): void =>
  globalThis.opener?.postMessage(JSON.stringify(message), '*');
