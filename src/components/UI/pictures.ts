import { lruMemoize } from 'reselect';
import defaultToken from '../../../assets/defaultToken.png';
import defaultUserAvatar from '../../../assets/defaultUserAvatar.png';
import emptyImage from '../../../assets/emptyImage.png';

/** A picture of the app, or one at an http(s) or "data:" address. */
export type ImageSource = number | { uri: string };

export { defaultToken, defaultUserAvatar, emptyImage };

/**
 * The picture at an address. Image views take a new record for a new picture and load it again, so
 * the same address gives the same record.
 */
export const pictureAt = lruMemoize((uri: string): ImageSource => ({ uri }), { maxSize: 200 });
