const WINDOW_MS = 1000;

/**
 * Returns a function that counts each call, and returns whether it is allowed. At most `limit`
 * calls are allowed in a window of one second. The first call after the end of a window starts the
 * next.
 */
export function makeRateLimiter(limit: number): () => boolean {
  let count = 0;
  let windowStart = performance.now();
  return () => {
    const now = performance.now();
    if (now - windowStart >= WINDOW_MS) {
      windowStart = now;
      count = 0;
    }
    count += 1;
    return count <= limit;
  };
}
