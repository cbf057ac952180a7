import { useFocusEffect } from '@react-navigation/native';
import { useCallback } from 'react';
import { useEvent } from './useEvent';

/** The interval in milliseconds at which screens load balances and prices again. */
export const TOKENS_UPDATE_INTERVAL = 15_000;

type Work = () => unknown;

/**
 * Runs the work at the end of every interval while `isActive` is true and the screen has the focus. The
 * functions of a list start together. New functions at the next render do not restart the interval.
 */
export function useKeepUpToDate(
  interval: number,
  work: Work | readonly Work[],
  isActive = false,
): void {
  const run = useEvent(() => {
    const tasks = typeof work === 'function' ? [work] : work;
    for (const runTask of tasks) runTask();
  });
  useFocusEffect(
    useCallback(() => {
      if (!isActive) return;
      const timer = setInterval(run, interval);
      return () => clearInterval(timer);
    }, [run, interval, isActive]),
  );
}
