import { getErrorMessage } from '@/lib/errors';
import { waitAtMost } from '@/lib/wait';
import { ERequestStatusType } from '@/types/enums';

/**
 * Requests have a timeout, but it does not cover a service that stops in the middle of a response.
 */
const LOAD_TIMEOUT_MS = 120_000;

interface Load<Data> {
  read: () => Promise<Data>;
  store: (data: Data) => unknown;
  setStatus?: (status: ERequestStatusType) => unknown;
  /** Tells whether the data are still wanted: see `createSameAccountCheck`. */
  isCurrent?: () => boolean;
  /** The message that is logged when the load fails. */
  failure: string;
}

/**
 * Reads data and stores them. It never rejects: after a failure the old data stay, and both the
 * status and the result tell of it. Data that are not wanted any more change nothing.
 */
export async function runLoad<Data>({
  read,
  store,
  setStatus = () => {},
  isCurrent = () => true,
  failure,
}: Load<Data>): Promise<boolean> {
  setStatus(ERequestStatusType.pending);
  try {
    const result = await waitAtMost(
      LOAD_TIMEOUT_MS,
      read().then((data) => ({ data })),
    );
    if (!result) throw new Error('The response takes too long');
    if (isCurrent()) {
      store(result.data);
      setStatus(ERequestStatusType.success);
    }
    return true;
  } catch (error) {
    if (isCurrent()) {
      debug.error(failure, getErrorMessage(error));
      setStatus(ERequestStatusType.error);
    }
    return false;
  }
}
