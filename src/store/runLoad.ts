import { getErrorMessage } from '@/services/errors';
import { ERequestStatusType } from '@/types/enums';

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
    const answer = await read();
    if (isCurrent()) {
      store(answer);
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
