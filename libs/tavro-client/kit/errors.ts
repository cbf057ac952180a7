/** No exported funds wait on the chain: nothing was exported, or it has been imported. */
export class NothingToImportError extends Error {
  override name = 'NothingToImportError';
  override message = 'There is nothing to import.';
}

/** The node lists spent outputs, or does not list new ones yet. */
export class LaggingNodeError extends Error {
  override name = 'LaggingNodeError';
  override message = 'The node is not up to date. Please try again.';
}

/** The gas price has risen. Nothing is signed at a higher price than the confirmed one. */
export class FeeRisenError extends Error {
  override name = 'FeeRisenError';
  override message = 'The network fee has gone up since it was shown.';
}

export class DustError extends Error {
  override name = 'DustError';
  override message = 'What waits for its import does not cover the fee.';
}

/** There was no readable response. The request may have been executed or not. */
export class TavroNetworkError extends Error {
  override name = 'TavroNetworkError';
  readonly code = 'NETWORK_ERROR';
}

/**
 * The node has read the request and refused it. After any other failure the node may have executed the
 * request.
 */
export class RefusedError extends Error {
  override name = 'RefusedError';
}

/**
 * The node accepted the transaction, and the chain then gave it this status. The message contains the
 * reason.
 */
export class TxFailedError extends RefusedError {
  constructor(
    readonly status: string,
    reason: string,
  ) {
    super(reason);
  }
}

export class InsufficientFundsError extends Error {
  override name = 'InsufficientFundsError';
  override message = 'Insufficient funds: the amount and the fee exceed the unlocked balance.';
}
