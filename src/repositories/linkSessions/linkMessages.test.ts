import { expect, test } from 'vitest';
import { readSealedRequest } from './linkMessages';

test('the key of a sender is not printed when it names a host of 60 KB', () => {
  const length = [0xe0, 0xd4, 0x03];
  const host = Array(60_000).fill(97);
  const key = [2, ...Array(33).fill(2), 1, ...length, ...host];
  const nonceAndNothing = Array(13).fill(0);
  // Reading this key would take half a minute.
  expect(() => readSealedRequest(Uint8Array.from([...key, ...nonceAndNothing]))).toThrow(
    'too long',
  );
});
