import { waitAtMost } from '@/lib/wait';

/** Milliseconds. */
const LONGEST_WAIT = 5000;

/** Waits for data, but no service keeps anybody out: then the screens show them as loading. */
export async function waitBriefly(load: Promise<unknown>): Promise<void> {
  await waitAtMost(LONGEST_WAIT, load);
}
