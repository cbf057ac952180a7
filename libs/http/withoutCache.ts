/**
 * Returns the request so that its response does not come from the phone's HTTP cache. Otherwise a service could declare
 * a false response valid for years, and it would outlast a restart.
 */
export function withoutCache(request: RequestInit): RequestInit {
  const headers = new Headers(request.headers);
  headers.set('Cache-Control', 'no-cache');
  return { ...request, headers };
}
