import { waitAtMost } from '@/lib/wait';
import { translate } from '@/translations/translate';

/**
 * Rejects if the operation takes longer than the given time. The operation goes on, and its late
 * result is ignored.
 */
export async function withTimeout<Argument, Result>(
  operation: (argument: Argument) => Promise<Result>,
  ms: number,
  argument: Argument,
): Promise<Result> {
  const finished = await waitAtMost(
    ms,
    operation(argument).then((result) => ({ result })),
  );
  if (!finished) throw new Error(translate('errors.operationTimedOut'));
  return finished.result;
}
