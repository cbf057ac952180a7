import { getErrorMessage } from './errors';

export interface TimedRequest extends Omit<RequestInit, 'signal'> {
  /** Milliseconds until the head of the answer must be there. The body may take longer. */
  timeout?: number;
}

const ABORTED = 'AbortError';

/** Gives the answer as it came, whatever its status. Too late is an error named "AbortError". */
export async function fetchWithTimeout(
  url: string,
  { timeout = 5000, ...request }: TimedRequest,
): Promise<Response> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeout);
  try {
    return await fetch(url, { ...request, signal: abort.signal });
  } catch (error) {
    // Phones report an aborted request under another name.
    if (abort.signal.aborted) {
      throw Object.assign(new Error('The request was aborted.'), { name: ABORTED });
    }
    throw error;
  } finally {
    clearTimeout(timer);
  }
}

const beginning = async (response: Response) => (await response.text()).slice(0, 200);

/** Reads JSON. What it holds is for the caller to check: nothing but its form is known here. */
export async function fetchJsonSafely<Answer = unknown>(
  url: string,
  { timeout = 10_000, ...request }: TimedRequest = {},
): Promise<Answer> {
  try {
    const response = await fetchWithTimeout(url, { ...request, timeout });
    const { ok, status, statusText } = response;
    if (!ok) {
      debug.error('API error', { url, status, text: await beginning(response) });
      throw new Error(`HTTP ${status}: ${statusText}`);
    }
    const contentType = response.headers.get('content-type') ?? '';
    if (!contentType.includes('application/json')) {
      debug.error('Expected JSON', { url, contentType, text: await beginning(response) });
      throw new Error(`Expected JSON but got ${contentType}`);
    }
    return await response.json();
  } catch (error) {
    if (!(error instanceof Error)) throw new Error(getErrorMessage(error));
    if (error.name === ABORTED) {
      throw new Error(`Request to ${url} was aborted after a timeout of ${timeout} ms`);
    }
    throw error;
  }
}
