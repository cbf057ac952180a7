import type { SaveToGallery } from './gallery';

/** After this time the browser has certainly read the bytes. */
const DOWNLOAD_START_TIMEOUT_MS = 60_000;

/** Starts a download of the browser, on the simulated phones as well. */
export const saveToGallery: SaveToGallery = async ({ name, bytes }) => {
  const link = document.createElement('a');
  // Opened under its own type, an SVG would run its scripts with this page's origin.
  link.href = URL.createObjectURL(new Blob([bytes], { type: 'application/octet-stream' }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), DOWNLOAD_START_TIMEOUT_MS);
};
