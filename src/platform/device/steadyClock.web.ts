import type { SteadyInstant } from './steadyClock';

// A page cannot see further back than its own beginning.
const run = String(Math.random());

export const steadyNow = (): SteadyInstant | undefined => ({
  run,
  milliseconds: performance.now(),
});
