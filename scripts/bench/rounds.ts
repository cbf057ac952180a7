import type { LoggedRequest } from '../../sandbox/control';

/** Returns the length of the longest chain of requests that ran one after the other. */
export function rounds(requests: LoggedRequest[]): number {
  const depths: number[] = [];
  for (const { start } of requests) {
    const before = requests.flatMap(({ end }, i) => (end && end <= start ? (depths[i] ?? 0) : 0));
    depths.push(1 + Math.max(0, ...before));
  }
  return Math.max(0, ...depths);
}
