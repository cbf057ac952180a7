import { useEvent } from '@/hooks/useEvent';
import { useTabsState } from './tabsContext';

/** Scrolls the focused tab back to its first row, or to its start, which opens the header as well. */
export function useRewind() {
  const { move, focused, headerOffset } = useTabsState();
  const scrollTo = (to: number) =>
    move.set({ tab: focused.get(), to, order: move.get().order + 1 });
  return {
    toFirstRow: useEvent(() => scrollTo(headerOffset.get())),
    toStart: useEvent(() => scrollTo(0)),
  };
}
