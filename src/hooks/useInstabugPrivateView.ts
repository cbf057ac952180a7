import { type RefObject, useEffect } from 'react';
import { bugReporter } from '@/services/reporting/bugReporter';

/** Masks a view in the pictures that a bug report carries. Once masked, it stays so. */
export function useInstabugPrivateView(view: RefObject<unknown>, skip = false): void {
  useEffect(() => {
    if (!skip && view.current) bugReporter.addPrivateView(view.current);
  }, [view, skip]);
}
