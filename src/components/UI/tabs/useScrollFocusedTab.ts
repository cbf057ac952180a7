import { useEvent } from '@/hooks/useEvent';
import { useTabsState } from './tabsContext';

/** Returns functions that scroll the focused tab back to its first row, or to its start with the open header. */
export function useScrollFocusedTab() {
  const { scrollRequest, focusedName, headerOffset } = useTabsState();
  const scrollTo = (to: number) =>
    scrollRequest.set({ tab: focusedName.get(), to, order: scrollRequest.get().order + 1 });
  return {
    toFirstRow: useEvent(() => scrollTo(headerOffset.get())),
    toStart: useEvent(() => scrollTo(0)),
  };
}
