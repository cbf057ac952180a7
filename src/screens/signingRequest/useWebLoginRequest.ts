import { useEffect } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { takeLoginRequest } from '@/services/web/loginWindow';
import { useSelector } from '@/store/hooks';
import type { WebLoginRequest } from '@/types/signingRequests';

/**
 * If a site has opened the web wallet for a log-in, shows its request as soon as the account has a
 * key.
 */
export function useWebLoginRequest(open: (request: WebLoginRequest) => void): void {
  const hasKey = useSelector((state) => Boolean(currentAuthSelector(state)?.selectedWaKey));
  const openRequest = useEvent(open);
  useEffect(() => {
    const request = hasKey && takeLoginRequest();
    if (request) openRequest(request);
  }, [hasKey, openRequest]);
}
