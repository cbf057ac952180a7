import { useEffect } from 'react';
import { useDispatch } from '@/store/hooks';
import { prefetchSigningData } from '@/store/transactions/payments';
import { useEvent } from './useEvent';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from './useKeepUpToDate';

/**
 * Loads what is needed to sign this Norvix action while the user looks at the confirmation, so that the
 * payment is quick. On Tavro and EVM networks the hook does nothing.
 */
export function usePrefetchSigningData(contract: string | undefined, action: string): void {
  const dispatch = useDispatch();
  const prefetch = useEvent(() => {
    if (contract) dispatch(prefetchSigningData(contract, action));
  });
  useEffect(prefetch, [prefetch]);
  const isActive = true;
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, prefetch, isActive);
}
