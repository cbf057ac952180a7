import { useEffect } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { takeLoginRequest } from '@/services/web/loginWindow';
import { useSelector } from '@/store/hooks';
import type { WebLoginRequest } from '@/types/signingRequests';

/** In the log-in window of a site, opens the site's request as soon as the account has a key. */
export function useWebLoginRequest(open: (request: WebLoginRequest) => void): void {
  const hasKey = useSelector((state) => Boolean(currentAuthSelector(state)?.selectedWaKey));
  const ask = useEvent(open);
  useEffect(() => {
    const request = hasKey && takeLoginRequest();
    if (request) ask(request);
  }, [hasKey, ask]);
}
