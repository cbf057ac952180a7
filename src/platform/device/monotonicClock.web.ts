import type { MonotonicInstant } from './monotonicClock';

// A page's clock starts when the page is loaded, so each load is a new run.
const run = String(Math.random());

export const monotonicNow = (): MonotonicInstant | undefined => ({
  run,
  milliseconds: performance.now(),
});
