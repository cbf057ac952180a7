import { RpcError } from '@libs/chain-api/rpcError';
import { getErrorMessage } from '@/lib/errors';
import type { ServiceError } from '@/types/accounts';

/** Whether an answer reports a failure: a service's own refusal, or one that was made here. */
export const responseIsError = (value: unknown): value is ServiceError =>
  typeof value === 'object' && value !== null && 'error' in value;

/** A failure as an answer: the service's own, if it gave a readable one. */
export function toServiceError(failure: unknown): ServiceError {
  const answer = failure instanceof RpcError ? failure.json : undefined;
  if (responseIsError(answer) && typeof answer.error === 'string') return answer;
  return { error: getErrorMessage(failure) };
}
