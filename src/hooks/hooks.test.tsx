/*
 * Tests the hooks for timing, refreshing and paging on a fake clock, so delays pass only when a
 * test moves it. The tests rerender a hook with new props or advance the time, then compare what
 * the callbacks have recorded or what the hook returns. Hooks that depend on the screen's focus
 * run in a wrapper from `screenForTests`, which also gives the functions to move the focus.
 */
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ERequestStatusType } from '@/types/enums';
import { screenForTests } from './screenForTests';
import { useDebounce, useDebounceCallback } from './useDebounce';
import { useKeepUpToDate } from './useKeepUpToDate';
import { useLocalPagination } from './useLocalPagination';
import { useRefreshByUserWithAbort } from './useRefreshByUserWithAbort';
import { useSecondsLeft } from './useSecondsLeft';
import { useThrottle, useThrottledCallback } from './useThrottle';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());
/**
 * `act` makes React apply the state changes that the timers cause before the next expectation
 * reads them.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms));

test('a throttled function ignores calls that come too early, even after an error', () => {
  const seen: string[] = [];
  const { result, rerender } = renderHook(
    ({ name }) =>
      useThrottle((call: string) => {
        // Records before throwing, so that a call that fails still shows up in `seen`.
        seen.push(name + call);
        if (call === '!') throw new Error('failed');
      }, 300),
    { initialProps: { name: 'a' } },
  );
  // With a limit of 300 ms, '1' runs at 0 and '2' is dropped at 50. '!' runs at 300 and throws,
  // yet still starts a new interval, so '3' is dropped and '4' runs at 600.
  result.current('1');
  pass(50);
  result.current('2');
  pass(250);
  rerender({ name: 'b' });
  expect(() => result.current('!')).toThrow('failed');
  result.current('3');
  pass(300);
  result.current('4');
  expect(seen).toEqual(['a1', 'b!', 'b4']);
});

test('a throttled function stays the same, and uses a new callback only after a dependency has changed', () => {
  const seen: string[] = [];
  const { result, rerender } = renderHook(
    ({ name, value }) => useThrottledCallback(() => seen.push(name), 10, [value]),
    { initialProps: { name: 'first', value: 1 } },
  );
  const initial = result.current;
  for (const props of [
    { name: 'second', value: 1 },
    { name: 'third', value: 2 },
  ]) {
    // The first rerender changes only the name, so the call still records 'first'. The second one
    // also changes `value`, which brings in the callback with 'third'. The name 'second' is never
    // seen.
    rerender(props);
    result.current();
    pass(10);
  }
  expect(seen).toEqual(['first', 'third']);
  expect(result.current).toBe(initial);
});

test('a debounced function runs once after a pause, with the latest callback and the last argument', () => {
  const seen: string[] = [];
  const { result, rerender, unmount } = renderHook(
    ({ name }) => useDebounce((text: string) => seen.push(name + text), 300),
    { initialProps: { name: 'a' } },
  );
  // The calls come at 0, 100 and 200 ms, and each restarts the pause. The run is therefore due at
  // 500: the loop ends at 300, and 199 more milliseconds are one too few.
  for (const text of ['t', 'to', 'tok']) {
    result.current(text);
    pass(100);
  }
  rerender({ name: 'b' });
  pass(199);
  expect(seen).toEqual([]);
  pass(1);
  expect(seen).toEqual(['btok']);
  // Unmounting must drop the waiting call, or it would run for a component that is gone.
  result.current('gone');
  unmount();
  pass(300);
  expect(seen).toEqual(['btok']);
});

test('a changed dependency gives a new debounced function, whose call replaces a waiting call of the old one', () => {
  const seen: string[] = [];
  const { result, rerender } = renderHook(
    ({ chain }) => useDebounceCallback((amount: string) => seen.push(chain + amount), 300, [chain]),
    { initialProps: { chain: 'a' } },
  );
  const first = result.current;
  first('1');
  rerender({ chain: 'b' });
  expect(result.current).not.toBe(first);
  // Both calls would be due within the next 300 ms. Only 'b2' may appear, so the two functions
  // must share one timer.
  result.current('2');
  pass(300);
  expect(seen).toEqual(['b2']);
});

test('data is refreshed only while the screen has the focus and the hook is active', () => {
  const { wrapper, focus, blur } = screenForTests();
  const seen: string[] = [];
  const { rerender } = renderHook(
    ({ isActive }) => useKeepUpToDate(15, [() => seen.push('a'), () => seen.push('b')], isActive),
    { wrapper, initialProps: { isActive: true } },
  );
  pass(14);
  rerender({ isActive: true }); // The functions are new at each render.
  expect(seen).toEqual([]);
  pass(1);
  expect(seen).toEqual(['a', 'b']);
  // The interval starts anew with the focus. The 10 ms before the blur do not count, since 14 ms
  // after the focus nothing has run yet.
  pass(10);
  blur();
  pass(100);
  focus();
  pass(14);
  expect(seen).toHaveLength(2);
  pass(1);
  expect(seen).toHaveLength(4);
  rerender({ isActive: false });
  pass(100);
  expect(seen).toHaveLength(4);
});

test('a refresh by the user is indicated until it ends or the screen loses the focus', async () => {
  const { wrapper, blur } = screenForTests();
  // Holds the functions that settle the latest request. Each call of `refetch` replaces them.
  let end = { resolve: () => {}, reject: (_error: Error) => {} };
  const refetch = () =>
    new Promise<void>((resolve, reject) => {
      end = { resolve, reject };
    });
  const { result } = renderHook(() => useRefreshByUserWithAbort(refetch), { wrapper });
  const start = () => act(() => void result.current.refetchByUser().catch(() => {}));

  start();
  expect(result.current.isRefetchingByUser).toBe(true);
  await act(async () => end.resolve());
  expect(result.current.isRefetchingByUser).toBe(false);
  start();
  // The second request is never settled, so only the loss of focus can end the indication here.
  blur();
  expect(result.current.isRefetchingByUser).toBe(false);

  // A failure has to reach the caller as a rejection and still clear the flag.
  const failing = act(() => result.current.refetchByUser());
  end.reject(new Error('offline'));
  await expect(failing).rejects.toThrow('offline');
  expect(result.current.isRefetchingByUser).toBe(false);
});

test('the seconds left are updated every second, and the end is reported once', () => {
  const onEnd = vi.fn();
  const end = Date.now() + 3000;
  const { result, rerender } = renderHook(() => useSecondsLeft(end, () => onEnd()));
  // The time left is rounded up: after 400 ms, 2600 ms are left and 3 is shown, and after 2999 ms
  // the last millisecond still shows 1. The callback is new at each render, which must not cause a
  // second report.
  const seen = [0, 400, 600, 1000, 999].map((ms) => {
    pass(ms);
    rerender();
    return result.current;
  });
  expect(seen).toEqual([3, 3, 2, 1, 1]);
  expect(onEnd).not.toHaveBeenCalled();
  pass(5000);
  rerender();
  expect(result.current).toBe(0);
  expect(onEnd).toHaveBeenCalledOnce();
});

test('a list is shown page by page, and a new one replaces it when its length, a status or the sort changes', () => {
  const { pending, success, error } = ERequestStatusType;
  // Entries begin with the name of their list, so `shown` can tell from the first letter which
  // list is on the screen.
  const list = (name: string, length: number) => Array.from({ length }, (_, i) => `${name}${i}`);
  let source: Parameters<typeof useLocalPagination<string>>[0] = {
    allItems: list('a', 25),
    limit: 10,
    initialLoadStatus: success,
  };
  const { result, rerender } = renderHook(() => useLocalPagination(source));
  const shown = () => `${result.current.items.length} of ${result.current.items[0]?.[0]}`;
  const more = () => act(() => result.current.onEndReached());
  const change = (changes: Partial<typeof source>) => {
    source = { ...source, ...changes };
    rerender();
    return shown();
  };

  expect(shown()).toBe('10 of a');
  // Three pages of 10 would be 30, but the list ends at 25, and reaching the end again changes
  // nothing.
  for (const expected of ['20 of a', '25 of a', '25 of a']) {
    more();
    expect(shown()).toBe(expected);
  }
  // The list has the same length, so only a status tells that it is a new list.
  expect(change({ allItems: list('b', 25) })).toBe('25 of a');
  expect(change({ autoRefreshLoadStatus: pending })).toBe('25 of b');
  // A background refresh keeps the number of pages. Any other new list starts at its first page.
  expect(change({ allItems: list('c', 40), autoRefreshLoadStatus: success })).toBe('30 of c');
  // No status changes here, so the new length of 41 alone reveals the new list.
  expect(change({ allItems: list('d', 41) })).toBe('10 of d');
  more();
  expect(change({ sort: 'price' })).toBe('10 of d');
  more();
  // The same sort again is no change, so the second page stays.
  expect(change({ sort: 'price' })).toBe('20 of d');
  expect(change({ initialLoadStatus: error })).toBe('10 of d');
  more();
  // A background refresh can also end the failure of the first load.
  const afterFailure = { initialLoadStatus: success, autoRefreshLoadStatus: pending };
  expect(change(afterFailure)).toBe('20 of d');
  // A refresh by the user keeps the old entries until the new ones have loaded.
  expect(change({ refreshStatus: pending })).toBe('20 of d');
  // The length is still 41, so the end of the user's refresh is what brings in the new list, at
  // its first page.
  expect(change({ allItems: list('e', 41), refreshStatus: success })).toBe('10 of e');
  change({ refreshStatus: pending });
  expect(change({ allItems: [], refreshStatus: success })).toBe('0 of undefined');
});
