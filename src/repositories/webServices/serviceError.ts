import { RpcError } from '@libs/chain-api/rpcError';
import { getErrorMessage } from '@/lib/errors';
import type { ServiceError } from '@/types/accounts';

/** Returns whether this is an error response, which comes from a service or from `toServiceError`. */
export const responseIsError = (value: unknown): value is ServiceError =>
  typeof value === 'object' && value !== null && 'error' in value;

/** Returns the error response that a service has sent, or creates one from the thrown error. */
export function toServiceError(failure: unknown): ServiceError {
  const response = failure instanceof RpcError ? failure.json : undefined;
  if (responseIsError(response) && typeof response.error === 'string') return response;
  return { error: getErrorMessage(failure) };
}
