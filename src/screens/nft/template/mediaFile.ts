import { fetchAndRead } from '@libs/http/fetchWithTimeout';
import { ONE_MINUTE } from '@/lib/time';
import type { MediaFile } from '@/platform/media/gallery';

/** The limit exists because the whole file is held in memory. */
const MAX_FILE_BYTES = 200_000_000;
/** Even with four bytes for each character, the name fits into the 255 bytes of file systems. */
const MAX_NAME_LENGTH = 50;

/** Turns a name that a stranger has chosen into a safe file name without any path. */
function fileName(name: string, extension: string): string {
  const plain = name.replace(/[\s\p{C}/\\:*?"<>|%#]/gu, '').replace(/^\.+/, '');
  return `${[...plain].slice(0, MAX_NAME_LENGTH).join('') || 'NFT'}.${extension}`;
}

/**
 * Returns "svg" for "image/svg+xml; charset=utf-8", and undefined for anything but an image or a
 * video.
 */
function extensionOf(contentType: string): string | undefined {
  const subtype = /^(?:image|video)\/(?:x-)?([a-z0-9]+)/.exec(contentType.toLowerCase())?.[1];
  if (!subtype || !Object.hasOwn(EXTENSIONS, subtype)) return undefined;
  return EXTENSIONS[subtype];
}

/**
 * The allowed types with their file extensions. The host chooses the type, and "image/exe" must not
 * become a program.
 */
const EXTENSIONS: Record<string, string> = {
  ...Object.fromEntries(
    'apng avif bmp gif heic heif jpeg jpg png svg tiff webp m4v mp4 mpeg ogg webm'
      .split(' ')
      .map((subtype) => [subtype, subtype]),
  ),
  quicktime: 'mov',
  matroska: 'mkv',
};

/**
 * Downloads an image or a video. The promise rejects if the response is anything else, such as an
 * error page.
 */
export const fetchMediaFile = (url: string, name: string): Promise<MediaFile> =>
  fetchAndRead(url, { timeout: 2 * ONE_MINUTE }, async (response) => {
    if (!response.ok) throw new Error(`The response has the status ${response.status}`);
    const contentType = response.headers.get('content-type') ?? '';
    const extension = extensionOf(contentType);
    if (!extension) throw new Error(`"${contentType}" is not an image or a video`);
    if (Number(response.headers.get('content-length')) > MAX_FILE_BYTES) {
      throw new Error('The file is too large');
    }
    return { name: fileName(name, extension), bytes: await response.arrayBuffer() };
  });
