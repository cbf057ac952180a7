interface Size {
  width: number;
  height: number;
}

/** Returns the size in whole pixels of an image that is shrunk until neither side is longer than `max`. */
export function fitWithin({ width, height }: Size, max: number): Size {
  const scale = Math.min(1, max / Math.max(width, height));
  const scaled = (side: number) => Math.max(1, Math.round(side * scale));
  return { width: scaled(width), height: scaled(height) };
}
