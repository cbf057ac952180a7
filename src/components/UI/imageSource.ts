import { lruMemoize } from 'reselect';
import { CDN_URL } from '@/services/networks/endpoints';
import defaultToken from '../../../assets/defaultToken.png';
import defaultUserAvatar from '../../../assets/defaultUserAvatar.png';
import emptyImage from '../../../assets/emptyImage.png';

/** An image of the app, or one with an HTTP(S) or data URL. */
export type ImageSource = number | { uri: string };

export { defaultToken, defaultUserAvatar, emptyImage };

/** Returns an image's URI or, for an image of the app on phones, its number as a string. */
export const uriOf = (source: ImageSource): string =>
  typeof source === 'object' ? source.uri : String(source);

/**
 * Returns the source of the image at a URL. Image views load an image again when its source is a new
 * object, so the same URL returns the same object.
 */
export const imageAt = lruMemoize((uri: string): ImageSource => ({ uri }), { maxSize: 200 });

/** Returns the URL of a copy that the image proxy resizes to `width` pixels. */
export const buildCDNUrl = (source: string, width = 50): string =>
  `${CDN_URL}/width=${width}/${source}`;
