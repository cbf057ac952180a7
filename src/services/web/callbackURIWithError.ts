import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { getErrorMessage } from '@/lib/errors';

/** Tells a requester, where it waits for the answer, that there will be none. */
export async function callbackURIWithError(url?: string, reason = 'Unknown error'): Promise<void> {
  if (!url) return;
  try {
    await fetchWithTimeout(url, {
      method: 'POST',
      body: JSON.stringify({ rejected: reason }),
      timeout: 3000,
    });
  } catch (error) {
    debug.error('The requester could not be told', getErrorMessage(error));
  }
}
