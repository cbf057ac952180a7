import type { MonotonicInstant } from './monotonicClock';

// A page cannot see further back than its own beginning.
const run = String(Math.random());

export const monotonicNow = (): MonotonicInstant | undefined => ({
  run,
  milliseconds: performance.now(),
});
