import { fetchAndRead } from '@libs/http/fetchWithTimeout';
import { getErrorMessage } from '@/lib/errors';
import { ONE_SECOND } from '@/lib/time';
import { wait } from '@/lib/wait';

export const REQUEST_CANCELLED = 'Request cancelled from Tolvane Wallet.';

/** With the pauses, the attempts take five minutes or more. The time in the background does not count. */
const MAX_ATTEMPTS = 100;
const RETRY_DELAY_MS = 3 * ONE_SECOND;

/** Returns whether the site has accepted the response to its request. */
async function post(url: string, response: object, timeout: number): Promise<boolean> {
  try {
    const body = JSON.stringify(response);
    // The response is not downloaded: phones would keep all of it in memory, and a site could end the app with it.
    return await fetchAndRead(url, { method: 'POST', body, timeout }, async ({ ok, status }) => {
      if (!ok) debug.log('The site did not accept its response', status);
      return ok;
    });
  } catch (error) {
    debug.log('The site did not receive its response', getErrorMessage(error));
    return false;
  }
}

// On phones `fetch` would also open files.
const isWebUrl = (url: string): boolean => /^https?:\/\//i.test(url);

/**
 * Sends the result of a request to the site, again and again until the site accepts it. A site that does not
 * hear of its payment asks the user to pay again.
 */
export async function callbackURIWithProcessed(url: string, payload: object): Promise<void> {
  if (!isWebUrl(url)) return;
  for (let attempt = 0; attempt < MAX_ATTEMPTS; attempt += 1) {
    if (await post(url, payload, 30 * ONE_SECOND)) return;
    await wait(RETRY_DELAY_MS);
  }
}

/** Tells the site once that there will be no signature. */
export async function callbackURIWithError(url = '', reason = 'Unknown error'): Promise<void> {
  if (isWebUrl(url)) await post(url, { rejected: reason }, 3 * ONE_SECOND);
}
