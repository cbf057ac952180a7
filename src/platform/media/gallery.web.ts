import type { SaveToGallery } from './gallery';

/** Milliseconds in which the browser has taken the bytes over. */
const HAND_OVER = 60_000;

/** A download of the browser, in the preview too. */
export const saveToGallery: SaveToGallery = async ({ name, bytes }) => {
  const link = document.createElement('a');
  // Opened under its own type, an SVG would run its scripts as this page.
  link.href = URL.createObjectURL(new Blob([bytes], { type: 'application/octet-stream' }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), HAND_OVER);
};
