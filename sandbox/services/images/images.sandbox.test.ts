/*
 * Checks the image servers with real requests, at the addresses in the settings of the wallet's
 * page. Those settings must exist before this module loads, because they are read at the top
 * level.
 */
import { expect, test } from 'vitest';

const settings = globalThis.walletPage?.settings as WalletSettings;
const { images } = settings;

test('an image has the requested width, a missing one gives 404, and a video can be requested in parts', async () => {
  const at = (hash: string) => `${images.ipfs}/ipfs/${hash}`;
  const small = await fetch(`${images.proxy}/cdn-cgi/image/width=80/${at('QmLowTide')}`);
  expect(small.headers.get('content-type')).toBe('image/svg+xml');
  expect(await small.text()).toContain('width="80"');
  expect((await fetch(at('QmMissing'))).status).toBe(404);

  const whole = await (await fetch(at('QmWavesFilm'))).arrayBuffer();
  const part = async (range: string) => {
    const response = await fetch(at('QmWavesFilm'), { headers: { Range: `bytes=${range}` } });
    expect([response.status, response.headers.get('content-type')]).toEqual([206, 'video/mp4']);
    return new Uint8Array(await response.arrayBuffer());
  };
  // Both ends of a range are included, so 100-199 means 100 bytes.
  expect(await part('100-199')).toEqual(new Uint8Array(whole, 100, 100));
  // Without a start, the number is a length counted from the end.
  expect(await part('-10')).toEqual(new Uint8Array(whole, whole.byteLength - 10));
  // An open range covers the whole film, but `part` still expects status 206.
  expect(await part('0-')).toHaveLength(whole.byteLength);
});
