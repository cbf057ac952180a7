import { isObject } from '@libs/http/isObject';

function messageOf(json: unknown): string {
  if (!isObject(json)) return 'Error';
  const details = isObject(json.error) ? json.error.details : undefined;
  const [reason] = Array.isArray(details) ? details : [];
  const texts = [isObject(reason) && reason.message, json.message, json.error];
  return texts.find((text): text is string => typeof text === 'string' && text !== '') ?? 'Error';
}

/**
 * Thrown if a service has refused a request, or has sent no readable response. In the second case `json` is
 * the string "Error".
 */
export class RpcError extends Error {
  override name = 'RpcError';

  constructor(
    readonly json: unknown = 'Error',
    /** The status of the HTTP response, if it is known. */
    readonly status?: number,
  ) {
    super(messageOf(json));
  }

  /** The chain's error code, such as 3040008 for a duplicate, or undefined if the chain has not refused. */
  get code(): number | undefined {
    const error = isObject(this.json) ? this.json.error : undefined;
    return isObject(error) && typeof error.code === 'number' ? error.code : undefined;
  }
}

/**
 * Returns whether the service was unable to process the request. This is not a refusal, whatever the body
 * contains.
 */
export const isBusy = ({ status }: RpcError): boolean =>
  [408, 429, 502, 503, 504].includes(status ?? 0);

/** Thrown if a transaction was sent and its outcome is unknown, for example because no response arrived. */
export class UnconfirmedError extends RpcError {
  override name = 'UnconfirmedError';
  override message =
    'The network did not confirm this transaction, but it may still go through. Check your history before you send it again.';
  /** Why the last attempt was refused, for the user. An earlier one could still be executed. */
  reason?: string;

  constructor({ cause }: ErrorOptions = {}) {
    super();
    this.cause = cause;
  }
}
