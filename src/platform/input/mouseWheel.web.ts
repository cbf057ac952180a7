import type { View } from 'react-native';

/** Some browsers report the distance in lines instead of pixels. */
const PIXELS_PER_LINE = 16;

const distanceOf = (event: WheelEvent) =>
  event.deltaY * (event.deltaMode === event.DOM_DELTA_PIXEL ? 1 : PIXELS_PER_LINE);

export function onMouseWheel(view: View, listener: (distance: number) => void): () => void {
  const element: unknown = view;
  if (!(element instanceof HTMLElement)) return () => {};
  const onWheel = (event: WheelEvent) => {
    // Ctrl and the wheel zoom the page.
    if (event.ctrlKey) return;
    event.preventDefault();
    listener(distanceOf(event));
  };
  element.addEventListener('wheel', onWheel, { passive: false });
  return () => element.removeEventListener('wheel', onWheel);
}

/** Returns the element or the nearest one around it that can scroll. */
function scrollerAround(element: Element | null): Element | null {
  if (!element) return null;
  const canScroll =
    element.scrollHeight > element.clientHeight &&
    /auto|scroll/.test(getComputedStyle(element).overflowY);
  return canScroll ? element : scrollerAround(element.parentElement);
}

export function scrollFromMargins(column: View | null): () => void {
  const element: unknown = column;
  if (!(element instanceof HTMLElement)) return () => {};
  const onWheel = (event: WheelEvent) => {
    const isBesideColumn = event.target instanceof Node && event.target.contains(element);
    if (!isBesideColumn || event.ctrlKey) return;
    // `elementFromPoint` finds the layer in front, so a page beneath a sheet does not scroll.
    const { x, y, width, height } = element.getBoundingClientRect();
    const atMiddle = document.elementFromPoint(x + width / 2, y + height / 2);
    const atPointerHeight = document.elementFromPoint(x + width / 2, event.clientY);
    (scrollerAround(atPointerHeight) ?? scrollerAround(atMiddle))?.scrollBy(0, distanceOf(event));
  };
  document.addEventListener('wheel', onWheel, { passive: true });
  return () => document.removeEventListener('wheel', onWheel);
}
