/*
 * Checks the file names and the refusals of a media download against a stubbed `fetch`, so no
 * request reaches a network.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { fetchMediaFile } from './mediaFile';

afterEach(() => vi.unstubAllGlobals());

/**
 * The body has two bytes in each case, so "too large" is decided by the content-length header
 * alone.
 */
function download(name: string, headers: Record<string, string>, status = 200) {
  vi.stubGlobal('fetch', async () => new Response(new Uint8Array([1, 2]), { status, headers }));
  return fetchMediaFile('https://gateway.invalid/ipfs/Qm', name);
}

// The name ".." loses its leading dots, which leaves nothing, so "NFT" takes its place. A fox is
// one character but two units of a string's length: the limit of 50 counts characters, and so cuts
// none in half.
test.each([
  ['Low Tide', 'image/jpeg', 'LowTide.jpeg'],
  ['../../keys\\x', 'IMAGE/PNG; charset=binary', 'keysx.png'],
  ['%2e%2e%2fjavascript:a\u202e', 'image/svg+xml', '2e2e2fjavascripta.svg'],
  ['..', 'video/quicktime', 'NFT.mov'],
  ['🦊'.repeat(99), 'video/mp4', `${'🦊'.repeat(50)}.mp4`],
])('%j of the type %s is saved as %s', async (name, type, fileName) => {
  expect((await download(name, { 'content-type': type })).name).toBe(fileName);
});

test.each<[string, Record<string, string>, number?]>([
  ['status 404', { 'content-type': 'image/png' }, 404],
  ['not an image or a video', { 'content-type': 'text/html' }],
  ['not an image or a video', { 'content-type': 'image/exe' }],
  ['not an image or a video', {}],
  ['too large', { 'content-type': 'video/mp4', 'content-length': '9000000000' }],
])('a response is refused with the reason "%s": %j', async (reason, headers, status) => {
  await expect(download('Fox', headers, status)).rejects.toThrow(reason);
});
