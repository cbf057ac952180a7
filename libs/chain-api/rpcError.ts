import { isObject } from '@libs/http/isObject';

function messageOf(json: unknown): string {
  if (!isObject(json)) return 'Error';
  const details = isObject(json.error) ? json.error.details : undefined;
  const [reason] = Array.isArray(details) ? details : [];
  const texts = [isObject(reason) && reason.message, json.message, json.error];
  return texts.find((text): text is string => typeof text === 'string' && text !== '') ?? 'Error';
}

/** A service refused, or sent no readable response. In the latter case `json` is the string "Error". */
export class RpcError extends Error {
  override name = 'RpcError';

  constructor(
    readonly json: unknown = 'Error',
    /** The status of the HTTP response, where it matters. */
    readonly status?: number,
  ) {
    super(messageOf(json));
  }

  /** Returns the chain's error code (3040008: a duplicate), or undefined if the chain did not refuse. */
  get code(): number | undefined {
    const error = isObject(this.json) ? this.json.error : undefined;
    return isObject(error) && typeof error.code === 'number' ? error.code : undefined;
  }
}

/**
 * Returns whether the service was unable to process the request. Whatever the body says, that is no
 * refusal.
 */
export const isBusy = ({ status }: RpcError): boolean => [429, 502, 503, 504].includes(status ?? 0);

/** A signed transaction was sent without a response, so it may be executed or not. */
export class UnconfirmedError extends RpcError {
  override name = 'UnconfirmedError';
  override message =
    'The network did not confirm this transaction, but it may still go through. Check your history before you send it again.';

  constructor({ cause }: ErrorOptions = {}) {
    super();
    this.cause = cause;
  }
}
