import { buildCDNUrl, emptyImage, imageAt } from '@/components/UI/imageSource';
import { inPixels } from '@/platform/layout/pixels';
import { IPFS_URL } from '@/services/networks/endpoints';

/** "." and "..", in every spelling that a URL parser resolves. */
const DOT_SEGMENT = /^(\.|%2e){1,2}([?#]|[\s\p{Cc}]*$)/iu;

/** A hash may go on with a path. Its creator wrote it, so it must not climb out of the gateway. */
const containedPath = (hash: string): string =>
  hash
    .replace(/[\t\n\r]/g, '')
    .split(/[/\\]/)
    .filter((segment) => !DOT_SEGMENT.test(segment))
    .join('/');

export const buildIPFSUrl = (hash: string): string => `${IPFS_URL}/${containedPath(hash)}`;

export const buildCDNWithIPFSUrl = (hash: string, width = 50): string =>
  buildCDNUrl(buildIPFSUrl(hash), width);

/** For `ImageWithPreloader`: a copy for the width in points, then the original, then the placeholder. */
export const imageSources = (hash: string | undefined, width = 50) => ({
  source: hash ? imageAt(buildCDNWithIPFSUrl(hash, inPixels(width))) : emptyImage,
  fallbackSource: hash ? imageAt(buildIPFSUrl(hash)) : emptyImage,
  emptyImgSource: emptyImage,
});
