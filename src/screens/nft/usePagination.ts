import { useRef, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';

interface Source {
  /** The number of items on a full page. Any other number marks the last page. */
  limit: number;
  /** The first page to load. */
  page?: number;
  /**
   * Loads a page, stores it and returns it. If it throws, the next call asks for the same page
   * again.
   */
  loadMoreItems: (page: number) => Promise<readonly unknown[]>;
}

/** Loads the pages of a list in their order, one at a time. */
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
