import { useCallback, useEffect, useState } from 'react';
import { useDispatch } from '@/store/hooks';
import { checkPendingTx as hasPendingTx } from '@/store/transactions/payments';
import { useTranslation } from '@/translations/translate';
import { useStickyWarning } from './useStickyWarning';

/**
 * Checks whether a new transaction would have to wait for an earlier one. A failed check changes
 * nothing.
 *
 * A user who repeats a payment, because a pending one is not in the history, waits here until it is executed. The
 * warning then changes instead of disappearing, or the payment would be made twice.
 */
export function useCheckPendingTx() {
  const dispatch = useDispatch();
  const translate = useTranslation();
  const [isPendingTX, setPending] = useState(false);
  const [hasWaited, setWaited] = useState(false);
  const checkPendingTx = useCallback(() => {
    dispatch(hasPendingTx()).then(
      (isPending) => {
        setPending(isPending);
        if (isPending) setWaited(true);
      },
      (error) => debug.error('Pending transactions could not be checked', error),
    );
  }, [dispatch]);
  useEffect(checkPendingTx, [checkPendingTx]);
  const endedText = hasWaited ? translate('warnings.pendingTransactionEnded') : undefined;
  useStickyWarning(isPendingTX ? translate('warnings.pendingTransaction') : endedText);
  return { isPendingTX, checkPendingTx };
}
