export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

function messageOf(json: unknown): string {
  if (!isRecord(json)) return 'Error';
  const details = isRecord(json.error) ? json.error.details : undefined;
  const [reason] = Array.isArray(details) ? details : [];
  const texts = [isRecord(reason) && reason.message, json.message, json.error];
  return texts.find((text): text is string => typeof text === 'string' && text !== '') ?? 'Error';
}

/** A service refused, or gave no answer that can be read; then `json` is the text "Error". */
export class RpcError extends Error {
  override name = 'RpcError';

  constructor(
    readonly json: unknown = 'Error',
    /** Of the HTTP answer, where it matters. */
    readonly status?: number,
  ) {
    super(messageOf(json));
  }

  /** Why the chain refused, as a number (3040008: a duplicate); nothing if it was not the chain. */
  get code(): number | undefined {
    const error = isRecord(this.json) ? this.json.error : undefined;
    return isRecord(error) && typeof error.code === 'number' ? error.code : undefined;
  }
}

/** The service could not attend to the request. Whatever the body says, that is no refusal. */
export const isBusy = ({ status }: RpcError): boolean => [429, 502, 503, 504].includes(status ?? 0);

/** A signed transaction was sent and nobody answered: it may be executed or not. */
export class UnconfirmedError extends RpcError {
  override name = 'UnconfirmedError';
  override message =
    'The network did not confirm this transaction, but it may still go through. Check your history before you send it again.';

  constructor({ cause }: ErrorOptions = {}) {
    super();
    this.cause = cause;
  }
}
