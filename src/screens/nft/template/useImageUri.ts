import { useState } from 'react';
import { buildCDNWithIPFSUrl, buildIPFSUrl } from '@/components/nft/media';
import { W_WIDTH } from '@/platform/layout/constants';
import { inPixels } from '@/platform/layout/pixels';

/**
 * Returns the URL of a copy as wide as the window, or that of the original if the copy fails to
 * load, or else undefined.
 */
export function useImageUri(hash: string | undefined) {
  const [failed, setFailed] = useState<readonly string[]>([]);
  const uris = hash ? [buildCDNWithIPFSUrl(hash, inPixels(W_WIDTH)), buildIPFSUrl(hash)] : [];
  const uri = uris.find((candidate) => !failed.includes(candidate));
  return { uri, onError: () => uri && setFailed([...failed, uri]) };
}
