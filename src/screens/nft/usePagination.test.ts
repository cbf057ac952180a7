/*
 * Checks the paging against a source that gives a full page, then a failure, then an incomplete
 * page.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { usePagination } from './usePagination';

test('pages load one at a time, a failed page is requested again, and an incomplete page is the last', async () => {
  const requestedPages: number[] = [];
  const responses = [[1, 2], undefined, [3]];
  async function loadMoreItems(page: number) {
    requestedPages.push(page);
    return responses.shift() ?? Promise.reject(new Error('The index is down'));
  }
  const { result } = renderHook(() => usePagination({ limit: 2, page: 2, loadMoreItems }));
  // In each round the second call finds the first one busy and does nothing. The rounds load page
  // 2, fail on page 3, load page 3 with one item instead of two, and request nothing.
  for (let call = 0; call < 4; call++) {
    await act(() => Promise.all([result.current.onEndReached(), result.current.onEndReached()]));
  }
  expect(requestedPages).toEqual([2, 3, 3]);
  expect(result.current.isLoading).toBe(false);
});
