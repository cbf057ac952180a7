/** Points, in the view that the popup is drawn in. */
export interface Frame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Popup {
  /** The whole view. */
  room: { width: number; height: number };
  /** What the popup belongs to. */
  trigger: Frame;
  width: number;
  /** As it is expected to be: it decides whether the popup fits above. */
  height: number;
  paddingTop?: number;
  paddingLeft?: number;
  /** In place of the computed one. */
  top?: number;
}

/**
 * Above the trigger if there is room, else below, unless it has still less room there; on the side of
 * the page that the trigger is on.
 */
export function popupPlace({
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
