import { lruMemoize } from 'reselect';
import { CDN_URL } from '@/services/networks/endpoints';
import defaultToken from '../../../assets/defaultToken.png';
import defaultUserAvatar from '../../../assets/defaultUserAvatar.png';
import emptyImage from '../../../assets/emptyImage.png';

/** A picture of the app, or one at an http(s) or "data:" address. */
export type ImageSource = number | { uri: string };

export { defaultToken, defaultUserAvatar, emptyImage };

export const uriOf = (source: ImageSource): string =>
  typeof source === 'object' ? source.uri : String(source);

/**
 * The picture at an address. Image views take a new record for a new picture and load it again, so
 * the same address gives the same record.
 */
export const imageAt = lruMemoize((uri: string): ImageSource => ({ uri }), { maxSize: 200 });

/** The address of a copy that the image proxy has resized to the width, in pixels. */
export const buildCDNUrl = (source: string, width = 50): string =>
  `${CDN_URL}/width=${width}/${source}`;
