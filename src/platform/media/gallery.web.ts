import type { SaveToGallery } from './gallery';

/** After this time the browser has certainly read the bytes. */
const DOWNLOAD_START_TIMEOUT_MS = 60_000;

/** Downloads the file, also on the simulated phone. */
export const saveToGallery: SaveToGallery = async ({ name, bytes }) => {
  const link = document.createElement('a');
  // If an SVG had its own type and were opened, its scripts would run with this page's origin.
  link.href = URL.createObjectURL(new Blob([bytes], { type: 'application/octet-stream' }));
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), DOWNLOAD_START_TIMEOUT_MS);
};
