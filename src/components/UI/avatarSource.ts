import { lruMemoize } from 'reselect';
import { EImagesPrefix } from '@/types/enums';
import { anyURLRegex, whitespaceLineBreaksRegex } from '@/types/patterns';
import { defaultUserAvatar, type ImageSource } from './imageSource';

/** Finds the signature of a JPEG or PNG file in a base64 string. */
export function getImagePrefix(text: string): EImagesPrefix | null {
  const { jpeg, png } = EImagesPrefix;
  return [jpeg, png].find((prefix) => text.includes(prefix)) ?? null;
}

export const createImageDataUri = (type: string, data: string) => ({
  uri: `data:image/${type};base64,${data}`,
});

export function getBase64ImageSource(text: string): { uri: string } | null {
  const prefix = getImagePrefix(text);
  return prefix && createImageDataUri(prefix === EImagesPrefix.jpeg ? 'jpeg' : 'png', text);
}

const readAvatar = lruMemoize(
  (avatar: string): ImageSource => {
    // A URL is checked first, since it may contain the letters of a signature.
    if (anyURLRegex.test(avatar)) return { uri: avatar };
    return getBase64ImageSource(avatar.replace(whitespaceLineBreaksRegex, '')) ?? defaultUserAvatar;
  },
  { maxSize: 100 },
);

/** Returns the image of an account's stored avatar, which is base64 data or a URL, or the default image. */
export const getAvatarSource = (avatar?: string | null): ImageSource =>
  avatar ? readAvatar(avatar) : defaultUserAvatar;
