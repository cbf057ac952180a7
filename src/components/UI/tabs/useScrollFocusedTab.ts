import { useEvent } from '@/hooks/useEvent';
import { useTabsState } from './tabsContext';

/** Scrolls the focused tab back to its first row, or to its start, which opens the header as well. */
export function useScrollFocusedTab() {
  const { scrollRequest, focused, headerOffset } = useTabsState();
  const scrollTo = (to: number) =>
    scrollRequest.set({ tab: focused.get(), to, order: scrollRequest.get().order + 1 });
  return {
    toFirstRow: useEvent(() => scrollTo(headerOffset.get())),
    toStart: useEvent(() => scrollTo(0)),
  };
}
