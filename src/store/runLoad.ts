import { getErrorMessage } from '@/lib/errors';
import { waitAtMost } from '@/lib/wait';
import { ERequestStatusType } from '@/types/enums';

/** Requests end by themselves, but not when a service stops in the middle of its answer. */
const LONGEST_LOAD = 120_000;

interface Load<Answer> {
  read: () => Promise<Answer>;
  store: (answer: Answer) => unknown;
  /** Notes how far the load is. */
  setStatus?: (status: ERequestStatusType) => unknown;
  /** Whether the answer is still wanted: see `rememberAccount`. */
  isCurrent?: () => boolean;
  /** What the log says when the load fails. */
  failure: string;
}

/**
 * Reads something and stores it. It never fails: what was stored before stays, the status says how
 * it went, and so does the result. An answer that is no longer wanted leaves no trace.
 */
export async function runLoad<Answer>({
  read,
  store,
  setStatus = () => {},
  isCurrent = () => true,
  failure,
}: Load<Answer>): Promise<boolean> {
  setStatus(ERequestStatusType.pending);
  try {
    const result = await waitAtMost(
      LONGEST_LOAD,
      read().then((answer) => ({ answer })),
    );
    if (!result) throw new Error('The answer takes too long');
    if (isCurrent()) {
      store(result.answer);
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
