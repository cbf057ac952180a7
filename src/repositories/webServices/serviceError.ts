import { RpcError } from '@libs/chain-api/rpcError';
import { getErrorMessage } from '@/lib/errors';
import type { ServiceError } from '@/types/accounts';

/** Returns whether a response reports an error, which may also come from `toServiceError`. */
export const responseIsError = (value: unknown): value is ServiceError =>
  typeof value === 'object' && value !== null && 'error' in value;

/** Converts an error to a response: the service's own one, if it is readable. */
export function toServiceError(failure: unknown): ServiceError {
  const response = failure instanceof RpcError ? failure.json : undefined;
  if (responseIsError(response) && typeof response.error === 'string') return response;
  return { error: getErrorMessage(failure) };
}
