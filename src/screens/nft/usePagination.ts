import { useRef, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';

interface Source {
  /** A page of another length is the last one. */
  limit: number;
  /** The first one to ask for. */
  page?: number;
  /** Loads a page, keeps it, and gives it back. A page that throws is asked for again. */
  loadMoreItems: (page: number) => Promise<readonly unknown[]>;
}

/** Asks for the pages of a list in their order, one at a time. */
export function usePagination({ limit, page = 1, loadMoreItems }: Source) {
  const [isLoading, setLoading] = useState(false);
  const { current: paging } = useRef({ page, hasMore: true, isBusy: false });
  const onEndReached = useEvent(async () => {
    if (paging.isBusy || !paging.hasMore) return;
    paging.isBusy = true;
    setLoading(true);
    try {
      paging.hasMore = (await loadMoreItems(paging.page)).length === limit;
      paging.page += 1;
    } catch (error) {
      debug.error('A page could not be loaded', error);
    } finally {
      paging.isBusy = false;
      setLoading(false);
    }
  });
  return { isLoading, onEndReached };
}
