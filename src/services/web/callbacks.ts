import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { getErrorMessage } from '@/lib/errors';

export const REQUEST_CANCELLED = 'Request cancelled from Tolvane Wallet.';

/** Sends the response to the site that has asked for a signature. Errors are only logged. */
export async function callbackURIWithProcessed(url: string, payload: object): Promise<void> {
  // On phones `fetch` would also open files.
  if (!/^https?:\/\//i.test(url)) return;
  try {
    await fetchWithTimeout(url, { method: 'POST', body: JSON.stringify(payload), timeout: 3000 });
  } catch (error) {
    debug.error('The site did not receive its response', getErrorMessage(error));
  }
}

/** Tells the site that there will be no signature. */
export const callbackURIWithError = (url = '', reason = 'Unknown error'): Promise<void> =>
  callbackURIWithProcessed(url, { rejected: reason });
