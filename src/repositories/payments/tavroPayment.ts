import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { RefusedError, TxFailedError } from '@libs/tavro-client/kit/errors';
import type { SignedTx } from '@libs/tavro-client/kit/signedTx';
import type { SignedPayment } from './payOnce';

/** The outcome is unknown. The error contains the transaction's id, so that its status can be followed. */
export class UndecidedTxError extends UnconfirmedError {
  constructor(
    readonly txID: string,
    options?: ErrorOptions,
  ) {
    super(options);
  }
}

/**
 * Creates a payment for `payOnce` on the X-Chain or the P-Chain, or for a move between chains. The receipt
 * is the transaction's id. `accepted` collects these ids: a node that lags still offers the spent outputs, so
 * that a later payment can get the same bytes and id. It must not be reported as a second one.
 */
export const tavroPayment = (tx: SignedTx, accepted: Set<string>): SignedPayment<string> => ({
  id: tx.txID,
  async broadcast() {
    const verdict = await tx.submit();
    if (verdict.is === 'accepted') {
      accepted.add(tx.txID);
      return tx.txID;
    }
    if (verdict.is === 'refused') {
      const { status, reason } = verdict;
      throw status ? new TxFailedError(status, reason) : new RefusedError(reason);
    }
    throw new UndecidedTxError(tx.txID, { cause: verdict.cause });
  },
  async lookUp() {
    const { is } = await tx.getVerdict();
    if (is === 'accepted') {
      accepted.add(tx.txID);
      return { is, receipt: tx.txID };
    }
    return { is: is === 'refused' ? 'void' : 'open' };
  },
});
