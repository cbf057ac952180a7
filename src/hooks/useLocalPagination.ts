import { useMemo, useState } from 'react';
import { isRequestSuccess } from '@/lib/loadStatus';
import type { ERequestStatusType } from '@/types/enums';
import { useEvent } from './useEvent';

interface Source<Item> {
  allItems: readonly Item[];
  /** How many entries a page adds. */
  limit: number;
  /** Another status of the first load starts again at the first page. */
  initialLoadStatus?: ERequestStatusType;
  /** Another status of the refresh in the background takes the new list and keeps the pages. */
  autoRefreshLoadStatus?: ERequestStatusType;
  /** The end of a refresh that the user asked for shows the first page of the new list. */
  refreshStatus?: ERequestStatusType;
  sort?: string;
  order?: string;
}

interface Paging<Item> {
  /** The list that is shown, and what else was true when it was taken. */
  source: Source<Item>;
  pages: number;
}

/** A list of the same length is not taken until a status, the sort or the order says that it is new. */
function follow<Item>(paging: Paging<Item>, source: Source<Item>): Paging<Item> {
  const { source: old, pages } = paging;
  const isRefreshed = source.autoRefreshLoadStatus !== old.autoRefreshLoadStatus;
  const hasOtherLength = source.allItems.length !== old.allItems.length;
  const startsAgain =
    source.initialLoadStatus !== old.initialLoadStatus ||
    source.sort !== old.sort ||
    source.order !== old.order ||
    (source.refreshStatus !== old.refreshStatus && isRequestSuccess(source.refreshStatus)) ||
    (hasOtherLength && !isRefreshed);

  if (startsAgain) return { source, pages: 1 };
  if (isRefreshed) return { source, pages };
  if (source.refreshStatus === old.refreshStatus) return paging;
  return { source: { ...old, refreshStatus: source.refreshStatus }, pages };
}

/** Shows a list that is there in full page by page. */
export function useLocalPagination<Item>(source: Source<Item>) {
  const [last, setPaging] = useState<Paging<Item>>({ source, pages: 1 });
  const paging = follow(last, source);
  if (paging !== last) setPaging(paging);

  const { allItems } = paging.source;
  const shown = paging.pages * source.limit;
  const onEndReached = useEvent(() => {
    if (shown < allItems.length) setPaging({ ...paging, pages: paging.pages + 1 });
  });
  const items = useMemo(() => allItems.slice(0, shown), [allItems, shown]);
  return { items, onEndReached };
}
