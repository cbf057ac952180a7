/** See withoutCache.ts. In browsers the header would need a preflight request, which not every service allows. */
export const withoutCache = (request: RequestInit): RequestInit => ({
  ...request,
  cache: 'no-store',
});
