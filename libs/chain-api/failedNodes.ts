const FAILURE_LIFE_MS = 5 * 60_000;

/**
 * The time of each node's last failure. All clients share this map, because a new client is created whenever
 * the user switches the network.
 */
const failures = new Map<string, number>();

/** Returns the time of a node's last failure, or 0 if it has not failed in the last minutes. */
export function failedAt(node: string): number {
  const time = failures.get(node) ?? 0;
  return time > Date.now() - FAILURE_LIFE_MS ? time : 0;
}

export function markAsFailed(node: string): void {
  failures.set(node, Date.now());
}

export function markAsWorking(node: string): void {
  failures.delete(node);
}

/** Must be called before each test, because nodes that failed in an earlier test would be avoided. */
export const forgetFailedNodes = (): void => failures.clear();
