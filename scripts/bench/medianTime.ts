import { median } from '@libs/bridge/median';

const RUNS = 7;

/** Returns the median time in milliseconds that the work takes. */
export async function medianTime(work: () => unknown): Promise<number> {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const start = performance.now();
    await work();
    times.push(performance.now() - start);
  }
  return median(times);
}
