import { waitAtMost } from '@/lib/wait';

const MAX_WAIT_MS = 5000;

/**
 * Waits until the data are there, but never so long that a slow service keeps the user out: the
 * screens then show them as loading.
 */
export async function waitBriefly(load: Promise<unknown>): Promise<void> {
  await waitAtMost(MAX_WAIT_MS, load);
}
