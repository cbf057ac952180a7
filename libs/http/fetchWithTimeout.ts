export interface TimedRequest extends Omit<RequestInit, 'signal'> {
  /** Milliseconds for the whole response, its body included. */
  timeout?: number;
}

export interface TextResponse extends Pick<Response, 'ok' | 'status' | 'statusText' | 'headers'> {
  text: string;
}

/** Phones and browsers report an aborted request differently; this is the same everywhere. */
export class TimeoutError extends Error {
  override name = 'AbortError';
}

/**
 * The whole response, whatever its status.
 *
 * @throws TimeoutError when it is not complete in time
 */
export async function fetchWithTimeout(
  url: string,
  { timeout = 5000, ...request }: TimedRequest = {},
): Promise<TextResponse> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeout);
  try {
    const response = await fetch(url, { ...request, signal: abort.signal });
    const { ok, status, statusText, headers } = response;
    return { ok, status, statusText, headers, text: await response.text() };
  } catch (cause) {
    if (!abort.signal.aborted) throw cause;
    const message = `Request to ${url} was aborted after a timeout of ${timeout} ms`;
    throw new TimeoutError(message, { cause });
  } finally {
    clearTimeout(timer);
  }
}
