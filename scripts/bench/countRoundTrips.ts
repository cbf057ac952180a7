import type { LoggedRequest } from '../../sandbox/control';

/** Returns the length of the longest chain of requests, each of which began after the one before had ended. */
export function countRoundTrips(requests: LoggedRequest[]): number {
  const lengths: number[] = [];
  for (const { start } of requests) {
    const earlierLengths = requests.flatMap(({ end }, i) =>
      end && end <= start ? (lengths[i] ?? 0) : 0,
    );
    lengths.push(1 + Math.max(0, ...earlierLengths));
  }
  return Math.max(0, ...lengths);
}
