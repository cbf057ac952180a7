import { target } from '@/platform/target';
import type { WebLoginRequest } from '@/types/signingRequests';

let request: WebLoginRequest | undefined;
/**
 * Only a page of this origin receives messages. The opener can have another origin than the page that the
 * sheet names: it stays the same when the user follows a link in the new window. "*" means that the browser
 * does not reveal the page.
 */
let siteOrigin = '*';

/** Must run before the navigator changes the URL. */
export function detectLoginRequest(): void {
  if (target === 'web' && globalThis.opener && location.pathname === '/login') {
    const url = document.referrer;
    request = { kind: 'webLogin', url };
    siteOrigin = url ? new URL(url).origin : '*';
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
  globalThis.opener?.postMessage(JSON.stringify(message), siteOrigin);
