import { useCallback, useEffect, useState } from 'react';
import { useDispatch } from '@/store/hooks';
import { checkPendingTx as hasPendingTx } from '@/store/transactions/payments';
import { useTranslation } from '@/translations/translate';
import { useStickyWarning } from './useStickyWarning';

/**
 * Checks whether a new transaction would have to wait for an earlier one. A failed check changes
 * nothing.
 */
export function useCheckPendingTx() {
  const dispatch = useDispatch();
  const translate = useTranslation();
  const [isPendingTX, setPending] = useState(false);
  const checkPendingTx = useCallback(() => {
    dispatch(hasPendingTx()).then(setPending, (error) =>
      debug.error('Pending transactions could not be checked', error),
    );
  }, [dispatch]);
  useEffect(checkPendingTx, [checkPendingTx]);
  useStickyWarning(isPendingTX ? translate('warnings.pendingTransaction') : undefined);
  return { isPendingTX, checkPendingTx };
}
