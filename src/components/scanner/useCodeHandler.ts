import { useRef } from 'react';
import { useThrottle } from '@/hooks/useThrottle';
import { haptics } from '@/platform/device/haptics';

/** The minimum time between two scanned codes in milliseconds. */
const SCANNER_THROTTLE = 2000;

/**
 * Returns the handler for a camera, which reports a code many times a second. The handler passes on one code
 * at a time, and none while `isOpen` is false.
 */
export function useCodeHandler(
  handle: (code: string) => Promise<unknown> | undefined,
  isOpen: boolean,
): (code: string) => void {
  const isBusy = useRef(false);
  return useThrottle(async (code: string) => {
    if (isBusy.current || !isOpen) return;
    isBusy.current = true;
    haptics.success();
    try {
      await handle(code);
    } catch (error) {
      debug.error('A scanned code was not handled', error);
    } finally {
      isBusy.current = false;
    }
  }, SCANNER_THROTTLE);
}
