import { useEffect, useState } from 'react';
import { useDispatch } from '@/store/hooks';
import { getRecentRecipients } from '@/store/recipients/operations';
import type { Recipient } from '@/types/sendRoutes';

const noRecipients: Recipient[] = [];

/**
 * Returns whom the user last paid on the given chain. A list that cannot be read counts as empty.
 */
export function useRecentRecipients(chain: string) {
  const dispatch = useDispatch();
  const [loaded, setLoaded] = useState<{ chain: string; list: Recipient[] }>();
  useEffect(() => {
    let isCurrent = true;
    dispatch(getRecentRecipients(chain))
      .catch((error) => {
        debug.error('The recent recipients could not be read', error);
        return noRecipients;
      })
      .then((list) => isCurrent && setLoaded({ chain, list }));
    return () => {
      isCurrent = false;
    };
  }, [dispatch, chain]);

  const list = loaded?.chain === chain ? loaded.list : undefined;
  return { isRecentRecipientsLoading: !list, recentRecipients: list ?? noRecipients };
}
