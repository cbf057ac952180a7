import { buildCDNUrl, emptyImage, imageAt } from '@/components/UI/imageSource';
import { inPixels } from '@/platform/layout/pixels';
import { IPFS_URL } from '@/services/networks/endpoints';

/** Matches "." and ".." in every spelling that a URL parser resolves. */
const DOT_SEGMENT = /^(\.|%2e){1,2}([?#]|[\s\p{Cc}]*$)/iu;

/** Removes dot segments: the creator may have added a path to the hash, which must not leave the gateway. */
const containedPath = (hash: string): string =>
  hash
    .replace(/[\t\n\r]/g, '')
    .split(/[/\\]/)
    .filter((segment) => !DOT_SEGMENT.test(segment))
    .join('/');

export const buildIPFSUrl = (hash: string): string => `${IPFS_URL}/${containedPath(hash)}`;

export const buildCDNWithIPFSUrl = (hash: string, width = 50): string =>
  buildCDNUrl(buildIPFSUrl(hash), width);

/** Returns the sources for `ImageWithPreloader`: a copy resized to `width` points, the original, the placeholder. */
export const imageSources = (hash: string | undefined, width = 50) => ({
  source: hash ? imageAt(buildCDNWithIPFSUrl(hash, inPixels(width))) : emptyImage,
  fallbackSource: hash ? imageAt(buildIPFSUrl(hash)) : emptyImage,
  emptyImgSource: emptyImage,
});
