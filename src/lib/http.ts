import { fetchWithTimeout, type TimedRequest } from '@libs/http/fetchWithTimeout';

/** Thrown for a response with an error status. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    statusText: string,
    /** The beginning of the response's body. */
    readonly text: string,
  ) {
    super(`HTTP ${status}: ${statusText}`);
  }
}

/** Fetches JSON, and throws for anything else. The caller must check what the JSON contains. */
export async function fetchJsonSafely<Body = unknown>(
  url: string,
  { timeout = 10_000, ...request }: TimedRequest = {},
): Promise<Body> {
  const response = await fetchWithTimeout(url, { ...request, timeout });
  const { ok, status, statusText } = response;
  const text = response.text.slice(0, 200);
  if (!ok) {
    debug.error('API error', { url, status, text });
    throw new HttpError(status, statusText, text);
  }
  const contentType = response.headers.get('content-type') ?? '';
  if (!contentType.includes('application/json')) {
    debug.error('Expected JSON', { url, contentType, text });
    throw new Error(`Expected JSON but got ${contentType}`);
  }
  return JSON.parse(response.text);
}
