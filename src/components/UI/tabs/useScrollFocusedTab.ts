import { useEvent } from '@/hooks/useEvent';
import { useTabsState } from './tabsContext';

/** Returns functions that scroll the focused tab back: `toStart` also opens the header, `toFirstRow` does not. */
export function useScrollFocusedTab() {
  const { scrollRequest, focusedName, headerOffset } = useTabsState();
  const scrollTo = (to: number) =>
    scrollRequest.set({ tab: focusedName.get(), to, order: scrollRequest.get().order + 1 });
  return {
    toFirstRow: useEvent(() => scrollTo(headerOffset.get())),
    toStart: useEvent(() => scrollTo(0)),
  };
}
