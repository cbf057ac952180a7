import { lruMemoize } from 'reselect';
import { EImagesPrefix } from '@/types/enums';
import { anyURLRegex, whitespaceLineBreaksRegex } from '@/types/patterns';
import { readImageSize } from './imageSize';
import { buildCDNUrl, defaultUserAvatar, type ImageSource, imageAt } from './imageSource';

/** The most pixels that an avatar may be wide or high. Even a small file can contain too many for the memory. */
const MAX_AVATAR_SIDE = 1024;

/** The width in pixels at which the images of sites are loaded. */
const SITE_IMAGE_WIDTH = 250;

/** Finds the signature of a JPEG or PNG file at the beginning of a base64 string. */
export function getImagePrefix(text: string): EImagesPrefix | null {
  const { jpeg, png } = EImagesPrefix;
  return [jpeg, png].find((prefix) => text.startsWith(prefix)) ?? null;
}

export const createImageDataUri = (type: string, data: string) => ({
  uri: `data:image/${type};base64,${data}`,
});

export function getBase64ImageSource(text: string): { uri: string } | null {
  const prefix = getImagePrefix(text);
  const size = prefix && readImageSize(text);
  if (!size || Math.max(...size) > MAX_AVATAR_SIDE) return null;
  return createImageDataUri(prefix === EImagesPrefix.jpeg ? 'jpeg' : 'png', text);
}

const readAvatar = lruMemoize(
  (avatar: string): ImageSource =>
    getBase64ImageSource(avatar.replace(whitespaceLineBreaksRegex, '')) ?? defaultUserAvatar,
  { maxSize: 100 },
);

/**
 * Returns the image of an account's stored avatar, or the default image. Avatars that are URLs are not loaded, because
 * a drawing (SVG) can take minutes to render.
 */
export const getAvatarSource = (avatar?: string | null): ImageSource =>
  avatar ? readAvatar(avatar) : defaultUserAvatar;

/** Returns the image of a site, which is a URL, or the avatar of the site's account. */
export const getSiteImageSource = (image?: string): ImageSource =>
  image && anyURLRegex.test(image)
    ? imageAt(buildCDNUrl(image, SITE_IMAGE_WIDTH))
    : getAvatarSource(image);
