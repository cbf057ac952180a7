/*
 * Feeds `readSealedRequest` a message built byte by byte in the order of decoding: sender key,
 * nonce, ciphertext.
 */
import { expect, test } from 'vitest';
import { readSealedRequest } from './linkMessages';

test('refuses a message if the key of its sender names a host of 60 KB', () => {
  const host = Array(60_000).fill(97);
  // Seven bits per byte, lowest first: 96 + 84 * 128 + 3 * 16384 = 60000, which must equal the
  // length of `host`.
  const encodedHostLength = [0xe0, 0xd4, 0x03];
  const passkeyType = 2;
  const point = Array(33).fill(2);
  const userPresence = 1;
  const key = [passkeyType, ...point, userPresence, ...encodedHostLength, ...host];
  // Eight bytes of nonce, a zero length for the ciphertext and four bytes of checksum.
  const nonceAndEmptyMessage = Array(13).fill(0);
  // Converting this key to a string would take half a minute.
  expect(() => readSealedRequest(Uint8Array.from([...key, ...nonceAndEmptyMessage]))).toThrow(
    'too long',
  );
});
