/*
 * Checks that a hash with path tricks still yields a URL below the gateway, and that the requested
 * image width follows the screen's density up to a limit.
 */
import { PixelRatio } from 'react-native';
import { expect, test, vi } from 'vitest';
import { uriOf } from '@/components/UI/imageSource';
import { IPFS_URL } from '@/services/networks/endpoints';
import { buildCDNWithIPFSUrl, buildIPFSUrl, imageSources } from './media';

test.each([
  ['QmHash', 'QmHash'],
  ['QmFolder/a.b/..c.png', 'QmFolder/a.b/..c.png'],
  ['../../admin', 'admin'],
  ['Qm\\..\\%2E%2e/.\t./x', 'Qm/x'],
  ['..?x', ''],
  ['.. ', ''],
  ['javascript:alert(1)', 'javascript:alert(1)'],
])('the URL for the hash %j stays inside the gateway', (hash, path) => {
  // Parsing with `URL` resolves any dot segments left over, so an escape would show up in `href`.
  expect(new URL(buildIPFSUrl(hash)).href).toBe(`${IPFS_URL}/${path}`);
  expect(new URL(buildCDNWithIPFSUrl(hash)).href).toContain(`/width=50/${IPFS_URL}/${path}`);
});

// At a density of 4, 80 points would need 320 pixels, but the width stays at 240, three times the
// points.
test.each([
  [1, 80],
  [2.625, 210],
  [4, 240],
])(
  'at %s pixels per point, an image of 80 points is requested with a width of %s pixels',
  (density, width) => {
    vi.spyOn(PixelRatio, 'get').mockReturnValueOnce(density);
    expect(uriOf(imageSources('Qm', 80).source)).toContain(`/width=${width}/`);
  },
);
