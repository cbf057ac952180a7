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
import { START_DELAY_MS } from './stakingDates';

const UPDATING_TX_INFO_RETRY_TIMEOUT = 5 * ONE_SECOND;
const OPEN_STATUSES = ['', 'Processing', 'Unknown'];

const describeStatus = (status: string, reason: string) => `Status: ${status}\nReason: ${reason}`;

/**
 * Handles the press of Confirm. The repository waits a while for the chain. If the delegation is
 * still undecided then, this hook keeps reading its status. Only a press can send anything.
 */
export function useDelegation(order: Omit<Delegation, 'start'>, onCommitted: () => void) {
  const dispatch = useDispatch();
  const isMounted = useIsMounted();
  const { pay, isPaying, isUnconfirmed } = usePayment({ hasNotice: true });
  const [openTxID, setOpenTxID] = useState<string>();
  const [hasFailed, setFailed] = useState(false);

  async function send() {
    try {
      await dispatch(delegate({ ...order, start: new Date(Date.now() + START_DELAY_MS) }));
    } catch (error) {
      if (error instanceof UndecidedTxError) setOpenTxID(error.txID);
      const cause = error instanceof Error && error.cause;
      throw cause instanceof TxFailedError
        ? new Error(describeStatus(cause.status, cause.message), { cause })
        : error;
    }
    // A user who has gone back a step meanwhile must not reach Confirm again.
    if (!isMounted()) onCommitted();
  }

  const conclude = useEvent((txID: string, status: string, reason: string) => {
    setOpenTxID(undefined);
    if (status === 'Committed') {
      settleFollowedPayment(txID);
      return onCommitted();
    }
    setFailed(true);
    toast.error(describeStatus(status, reason));
  });

  useEffect(() => {
    if (!openTxID || isPaying || !isUnconfirmed) return;
    let isFollowed = true;
    const readLater = () => setTimeout(read, UPDATING_TX_INFO_RETRY_TIMEOUT);
    const read = async () => {
      // A failed request says nothing about the delegation.
      const response = await dispatch(getPChainTxStatus(openTxID)).catch(() => '');
      if (!isFollowed) return;
      const { status, reason } =
        typeof response === 'string' ? { status: response, reason: '' } : response;
      if (OPEN_STATUSES.includes(status)) timer = readLater();
      else conclude(openTxID, status, reason);
    };
    let timer = readLater();
    return () => {
      isFollowed = false;
      clearTimeout(timer);
    };
  }, [openTxID, isPaying, isUnconfirmed, dispatch, conclude]);

  function confirm() {
    toast.hideAll();
    setFailed(false);
    pay({ send, onPaid: onCommitted, describeFailure: (reason) => reason });
  }
  return { confirm, isPaying, isUnconfirmed: isUnconfirmed && !hasFailed };
}
