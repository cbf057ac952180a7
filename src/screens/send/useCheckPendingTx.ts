import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { useIsMounted } from '@/hooks/useIsMounted';
import { inform } from '@/services/feedback/inform';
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
  const isFocused = useIsFocused();
  const isMounted = useIsMounted();
  const [isPendingTX, setPending] = useState(false);

  const update = useEvent((isPending: boolean) => {
    setPending(isPending);
    // The history does not list pending payments. So the user may have come to repeat the very payment that has just
    // been made.
    if (isPendingTX && !isPending && isFocused && isMounted()) {
      inform(translate('send.noLongerPending.title'), translate('send.noLongerPending.text'));
    }
  });
  const checkPendingTx = useEvent(() => {
    dispatch(hasPendingTx()).then(update, (error) =>
      debug.error('Pending transactions could not be checked', error),
    );
  });
  useEffect(checkPendingTx, [checkPendingTx]);
  useStickyWarning(isPendingTX ? translate('warnings.pendingTransaction') : undefined);
  return { isPendingTX, checkPendingTx };
}
