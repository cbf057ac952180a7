/** Milliseconds. */
const WINDOW = 1000;

/** Allows so many calls in a second. The window is fixed: the first call after its end opens the next. */
export function makeRateLimiter(limit: number): () => boolean {
  let count = 0;
  let start = performance.now();
  return () => {
    const now = performance.now();
    if (now - start >= WINDOW) {
      start = now;
      count = 0;
    }
    count += 1;
    return count <= limit;
  };
}
