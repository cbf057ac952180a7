import { fetchWithTimeout, type TimedRequest } from '@libs/http/fetchWithTimeout';

/** Reads JSON. What it holds is for the caller to check: nothing but its form is known here. */
export async function fetchJsonSafely<Body = unknown>(
  url: string,
  { timeout = 10_000, ...request }: TimedRequest = {},
): Promise<Body> {
  const response = await fetchWithTimeout(url, { ...request, timeout });
  const { ok, status, statusText } = response;
  const text = response.text.slice(0, 200);
  if (!ok) {
    debug.error('API error', { url, status, text });
    throw new Error(`HTTP ${status}: ${statusText}`);
  }
  const contentType = response.headers.get('content-type') ?? '';
  if (!contentType.includes('application/json')) {
    debug.error('Expected JSON', { url, contentType, text });
    throw new Error(`Expected JSON but got ${contentType}`);
  }
  return JSON.parse(response.text);
}
