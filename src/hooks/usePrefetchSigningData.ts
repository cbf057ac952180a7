import { useEffect } from 'react';
import { useDispatch } from '@/store/hooks';
import { prefetchSigningData } from '@/store/transactions/payments';
import { useEvent } from './useEvent';
import { TOKENS_UPDATE_INTERVAL, useKeepUpToDate } from './useKeepUpToDate';

/**
 * Loads what is needed to sign a Norvix transaction while the user looks at the confirmation, so that the
 * payment is quick. On Tavro and EVM networks the hook does nothing.
 */
export function usePrefetchSigningData(): void {
  const dispatch = useDispatch();
  const prefetch = useEvent(() => {
    dispatch(prefetchSigningData());
  });
  useEffect(prefetch, [prefetch]);
  const isActive = true;
  useKeepUpToDate(TOKENS_UPDATE_INTERVAL, prefetch, isActive);
}
