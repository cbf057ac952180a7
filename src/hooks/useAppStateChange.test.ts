/*
 * Drives the hook through a sequence of app states under a mocked clock and checks the absence it
 * reports.
 */
import { renderHook } from '@testing-library/react';
import { AppState, type AppStateStatus } from 'react-native';
import { expect, test, vi } from 'vitest';
import { ONE_HOUR } from '@/lib/time';
import { useAppStateChange } from './useAppStateChange';

test('an absence counts from the last moment in front, even if the phone reports the background late', () => {
  const listen = vi.spyOn(AppState, 'addEventListener');
  const onReturn = vi.fn();
  renderHook(() => useAppStateChange(onReturn));
  const change = listen.mock.lastCall?.[1] as (state: AppStateStatus) => void;
  const now = vi.spyOn(Date, 'now').mockReturnValue(0);
  change('inactive');
  // The hook noted time 0 when the active state ended. The late background follows inactive and
  // leaves that time alone, so the return reports ONE_HOUR - 0.
  now.mockReturnValue(ONE_HOUR);
  change('background');
  change('active');
  expect(onReturn.mock.calls).toEqual([[ONE_HOUR]]);
});
