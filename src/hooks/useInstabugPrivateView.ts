import { type RefObject, useEffect } from 'react';
import { bugReporter } from '@/services/reporting/bugReporter';

/** Masks a view in the screenshots of bug reports. A masked view stays masked. */
export function useInstabugPrivateView(view: RefObject<unknown>, skip = false): void {
  useEffect(() => {
    if (!skip && view.current) bugReporter.addPrivateView(view.current);
  }, [view, skip]);
}
