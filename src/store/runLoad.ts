import { getErrorMessage } from '@/lib/errors';
import { waitAtMost } from '@/lib/wait';
import { ERequestStatusType } from '@/types/enums';

/** Each request has its own timeout, but a load may send several, one after the other. */
const LOAD_TIMEOUT_MS = 120_000;

interface Load<Data> {
  read: () => Promise<Data>;
  store: (data: Data) => unknown;
  setStatus?: (status: ERequestStatusType) => unknown;
  /** Tells whether the data may still be stored: see `createSameAccountCheck`. */
  isCurrent?: () => boolean;
  /** The message that is logged when the load fails. */
  failure: string;
}

/**
 * Reads data and stores them. It never rejects: after a failure the old data stay, the status is
 * "error", and the result is false. If `isCurrent` returns false in the end, nothing is stored.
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
    // The data are wrapped in an object, because undefined means a timeout.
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
