/** A rectangle in points, within the view that contains the popup. */
export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Popup {
  /** The size of the view that contains the popup. */
  room: { width: number; height: number };
  /** The frame of the button that opened the popup. */
  trigger: Frame;
  width: number;
  /** The expected height, which decides whether the popup fits above the trigger. */
  height: number;
  paddingTop?: number;
  paddingLeft?: number;
  /** A top that replaces the computed one. */
  top?: number;
}

/**
 * Places a popup above its trigger if it fits there, and otherwise where there is more space. It is
 * aligned with the trigger on the side of the page where the trigger is.
 */
export function popupPosition({
  room,
  trigger,
  width,
  height,
  paddingTop = 0,
  paddingLeft = 0,
  top,
}: Popup) {
  const below = trigger.y + trigger.height;
  const roomBelow = room.height - below;
  const fitsAbove = trigger.y >= height + paddingTop;
  const isAbove = fitsAbove || (roomBelow < height && roomBelow < trigger.y);
  const roomRight = room.width - trigger.x;
  const side =
    roomRight >= trigger.x
      ? { left: trigger.x }
      : { right: roomRight - trigger.width + paddingLeft };

  if (!top && isAbove) {
    return { width, ...side, bottom: room.height - trigger.y, maxHeight: trigger.y };
  }
  const start = top || below;
  return { width, ...side, top: start, maxHeight: room.height - start };
}
