/** The position and size of a view in points, as `measureInWindow` returns them. */
export interface WindowFrame {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Popup {
  /** The size of the view that contains the popup. */
  container: { width: number; height: number };
  /** The frame of the button that opened the popup, relative to the container. */
  trigger: WindowFrame;
  width: number;
  /** The expected height, which decides whether the popup fits above the trigger. */
  height: number;
  /** Additional space that the popup needs to fit above the trigger. */
  paddingTop?: number;
  /** In the right half of the container, the popup is moved to the left by this. */
  paddingLeft?: number;
  /** A top that replaces the computed one. */
  top?: number;
}

/**
 * Places a popup above its trigger if it fits there, or else below, or else where there is more space. In
 * the left half of the container their left edges are aligned, and in the right half their right edges.
 */
export function popupPosition({
  container,
  trigger,
  width,
  height,
  paddingTop = 0,
  paddingLeft = 0,
  top,
}: Popup) {
  const below = trigger.y + trigger.height;
  const spaceBelow = container.height - below;
  const fitsAbove = trigger.y >= height + paddingTop;
  const isAbove = fitsAbove || (spaceBelow < height && spaceBelow < trigger.y);
  const spaceRight = container.width - trigger.x;
  const side =
    spaceRight >= trigger.x
      ? { left: trigger.x }
      : { right: spaceRight - trigger.width + paddingLeft };

  if (!top && isAbove) {
    return { width, ...side, bottom: container.height - trigger.y, maxHeight: trigger.y };
  }
  const popupTop = top || below;
  return { width, ...side, top: popupTop, maxHeight: container.height - popupTop };
}
