import { readText } from './readText';
import { withoutCache } from './withoutCache';

export interface TimedRequest extends Omit<RequestInit, 'signal'> {
  /** The time in milliseconds for the whole response, including its body. */
  timeout?: number;
}

export interface TextResponse extends Pick<Response, 'ok' | 'status' | 'statusText' | 'headers'> {
  text: string;
}

/**
 * Thrown after a timeout on every device, because phones and browsers report aborted requests differently. Its
 * name is the one that browsers give to aborted requests.
 */
export class TimeoutError extends Error {
  override name = 'AbortError';
}

interface WholeRequest extends TimedRequest {
  /** Whether the request changes nothing, and so is sent once more if its response is lost. */
  isRead?: boolean;
}

/** Returns the whole response with any status. Throws like `fetchAndRead`. */
export async function fetchWithTimeout(
  url: string,
  { isRead = false, ...request }: WholeRequest = {},
): Promise<TextResponse> {
  const load = () =>
    fetchAndRead(url, request, async (response) => {
      const { ok, status, statusText, headers } = response;
      return { ok, status, statusText, headers, text: await readText(response) };
    });
  return load().catch((error) => {
    // Nobody waits for two timeouts.
    if (!isRead || error instanceof TimeoutError) throw error;
    return load();
  });
}

/**
 * Returns the result of `read` for the response. What `read` leaves of the body is not downloaded.
 *
 * @throws TimeoutError if the response is not complete in time
 */
export async function fetchAndRead<Result>(
  url: string,
  { timeout = 5000, ...request }: TimedRequest,
  read: (response: Response) => Promise<Result>,
): Promise<Result> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeout);
  try {
    const { signal } = abort;
    // Phones keep cookies for years. A service could store so many that servers refuse each later request as too large.
    const credentials = 'omit';
    return await read(await fetch(url, { ...withoutCache(request), credentials, signal }));
  } catch (cause) {
    if (!abort.signal.aborted) throw cause;
    const message = `Request to ${url} was aborted after a timeout of ${timeout} ms`;
    throw new TimeoutError(message, { cause });
  } finally {
    clearTimeout(timer);
    abort.abort();
  }
}
