import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { getErrorMessage } from '@/lib/errors';

export const REQUEST_CANCELLED = 'Request cancelled from Tolvane Wallet.';

/** Hands a requester the response that it waits for. A failure is only logged. */
export async function callbackURIWithProcessed(url: string, payload: object): Promise<void> {
  // A phone's fetch also opens files.
  if (!/^https?:\/\//i.test(url)) return;
  try {
    await fetchWithTimeout(url, { method: 'POST', body: JSON.stringify(payload), timeout: 3000 });
  } catch (error) {
    debug.error('The requester could not be told', getErrorMessage(error));
  }
}

/** Tells a requester that there will be no signature. */
export const callbackURIWithError = (url = '', reason = 'Unknown error'): Promise<void> =>
  callbackURIWithProcessed(url, { rejected: reason });
