import { useEffect } from 'react';
import { useDispatch } from '@/store/hooks';
import { prefetchSigningData } from '@/store/transactions/payments';
import { useEvent } from './useEvent';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from './useKeepUpToDate';

/**
 * Loads what signing this Norvix action needs while the user looks at the confirmation, so that the
 * press has only to sign and broadcast. On other networks the hook does nothing.
 */
export function usePrefetchSigningData(contract: string | undefined, action: string): void {
  const dispatch = useDispatch();
  const prefetch = useEvent(() => {
    if (contract) dispatch(prefetchSigningData(contract, action));
  });
  useEffect(prefetch, [prefetch]);
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, prefetch, true);
}
