import type { MonotonicInstant } from './monotonicClock';

// The clock of a page starts when the page is loaded, so each load is a run of its own.
const run = String(Math.random());

export const monotonicNow = (): MonotonicInstant | undefined => ({
  run,
  milliseconds: performance.now(),
});
