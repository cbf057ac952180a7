/** The length of a window. */
const WINDOW_MS = 1000;

/**
 * Returns a function that tells whether another call is allowed, up to `limit` in a second. The
 * windows are fixed: the first call after the end of one starts the next.
 */
export function makeRateLimiter(limit: number): () => boolean {
  let count = 0;
  let start = performance.now();
  return () => {
    const now = performance.now();
    if (now - start >= WINDOW_MS) {
      start = now;
      count = 0;
    }
    count += 1;
    return count <= limit;
  };
}
