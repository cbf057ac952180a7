import { useMemo, useState } from 'react';
import { isRequestSuccess } from '@/lib/loadStatus';
import type { ERequestStatusType } from '@/types/enums';
import { useEvent } from './useEvent';

interface Source<Item> {
  allItems: readonly Item[];
  /** The number of entries on a page. */
  limit: number;
  /** When only this status changes, the list starts again at the first page. */
  initialLoadStatus?: ERequestStatusType;
  /**
   * When this status of the background refresh changes, the new list is shown with as many pages as
   * before.
   */
  autoRefreshLoadStatus?: ERequestStatusType;
  /** When a refresh that the user asked for succeeds, the first page of the new list is shown. */
  refreshStatus?: ERequestStatusType;
  sort?: string;
  order?: string;
}

interface Paging<Item> {
  /** The list that is shown, with the statuses and the sort order of the render in which it appeared. */
  source: Source<Item>;
  pages: number;
}

/**
 * Decides which list to show. A new list of the same length is ignored until a status, the sort or
 * the order changes.
 */
function nextPaging<Item>(paging: Paging<Item>, source: Source<Item>): Paging<Item> {
  const { source: old, pages } = paging;
  const isRefreshed = source.autoRefreshLoadStatus !== old.autoRefreshLoadStatus;
  const hasOtherLength = source.allItems.length !== old.allItems.length;
  const startsAgain =
    source.sort !== old.sort ||
    source.order !== old.order ||
    (source.refreshStatus !== old.refreshStatus && isRequestSuccess(source.refreshStatus)) ||
    (!isRefreshed && (hasOtherLength || source.initialLoadStatus !== old.initialLoadStatus));

  if (startsAgain) return { source, pages: 1 };
  if (isRefreshed) return { source, pages };
  if (source.refreshStatus === old.refreshStatus) return paging;
  // The old list stays while the refresh is running, and if it fails.
  return { source: { ...old, refreshStatus: source.refreshStatus }, pages };
}

/** Shows more of a completely loaded list each time the user reaches the end. */
export function useLocalPagination<Item>(source: Source<Item>) {
  const [last, setPaging] = useState<Paging<Item>>({ source, pages: 1 });
  const paging = nextPaging(last, source);
  if (paging !== last) setPaging(paging);

  const { allItems } = paging.source;
  const shown = paging.pages * source.limit;
  const onEndReached = useEvent(() => {
    if (shown < allItems.length) setPaging({ ...paging, pages: paging.pages + 1 });
  });
  const items = useMemo(() => allItems.slice(0, shown), [allItems, shown]);
  return { items, onEndReached };
}
