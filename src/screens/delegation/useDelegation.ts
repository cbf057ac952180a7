import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { TxFailedError } from '@libs/tavro-client/kit/errors';
import { useEffect, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { useIsMounted } from '@/hooks/useIsMounted';
import { usePayment } from '@/hooks/usePayment';
import { ONE_SECOND } from '@/lib/time';
import { settleFollowedPayment } from '@/repositories/payments/payOnce';
import { UndecidedTxError } from '@/repositories/payments/tavroPayment';
import { toast } from '@/services/feedback/toast';
import { useDispatch } from '@/store/hooks';
import { type Delegation, delegate, getPChainTxStatus } from '@/store/transactions/tavroDelegation';
import { translate } from '@/translations/translate';
import { START_DELAY_MS } from './stakingDates';
import { displayTavro } from './useEstimates';

const UPDATING_TX_INFO_RETRY_TIMEOUT = 5 * ONE_SECOND;
/** If one node has dropped the transaction, another can still execute it. */
const UNDECIDED_STATUSES = ['', 'Processing', 'Unknown', 'Dropped'];

const describeStatus = (status: string, reason: string) => `Status: ${status}\nReason: ${reason}`;

/**
 * Handles the press of Confirm. The repository waits a while for the chain to decide about the
 * delegation. If it has not decided by then, this hook keeps reading the status, but never sends
 * the transaction again by itself.
 */
export function useDelegation(delegation: Omit<Delegation, 'start'>, onCommitted: () => void) {
  const dispatch = useDispatch();
  const isMounted = useIsMounted();
  const { pay, isPaying, isUnconfirmed } = usePayment({ hasUnconfirmedNotice: true });
  const [undecidedTxID, setUndecidedTxID] = useState<string>();
  const [hasFailed, setFailed] = useState(false);

  async function send() {
    try {
      await dispatch(delegate({ ...delegation, start: new Date(Date.now() + START_DELAY_MS) }));
    } catch (error) {
      if (error instanceof UndecidedTxError) setUndecidedTxID(error.txID);
      if (error instanceof UnconfirmedError) throw error;
      const cause = error instanceof Error && error.cause;
      throw cause instanceof TxFailedError
        ? new Error(describeStatus(cause.status, cause.message), { cause })
        : error;
    }
    // If the user has gone back a step meanwhile, `pay` does not call `onPaid`. The result must open
    // all the same, so that they cannot reach Confirm again.
    if (!isMounted()) onCommitted();
  }

  const reportDecision = useEvent((txID: string, status: string, reason: string) => {
    setUndecidedTxID(undefined);
    if (status === 'Committed') {
      settleFollowedPayment(txID);
      return onCommitted();
    }
    setFailed(true);
    toast.error(describeStatus(status, reason));
  });

  useEffect(() => {
    if (!undecidedTxID || isPaying || !isUnconfirmed) return;
    let isCurrent = true;
    const readLater = () => setTimeout(read, UPDATING_TX_INFO_RETRY_TIMEOUT);
    const read = async () => {
      // A failed request says nothing about the delegation.
      const response = await dispatch(getPChainTxStatus(undecidedTxID)).catch(() => '');
      if (!isCurrent) return;
      const { status, reason } =
        typeof response === 'string' ? { status: response, reason: '' } : response;
      if (UNDECIDED_STATUSES.includes(status)) timer = readLater();
      else reportDecision(undecidedTxID, status, reason);
    };
    let timer = readLater();
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [undecidedTxID, isPaying, isUnconfirmed, dispatch, reportDecision]);

  function confirm() {
    toast.hideAll();
    setFailed(false);
    const summary = translate('send.summary', {
      amount: displayTavro(delegation.amountBN),
      recipient: delegation.nodeID,
    });
    pay({ send, onPaid: onCommitted, summary, describeFailure: (reason) => reason });
  }
  return { confirm, isPaying, isUnconfirmed: isUnconfirmed && !hasFailed };
}
