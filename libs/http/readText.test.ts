import { expect, test } from 'vitest';
import { readText } from './readText';

const responseOf = (chunks: Uint8Array<ArrayBuffer>[]) =>
  new Response(
    new ReadableStream({
      pull(controller) {
        const chunk = chunks.shift();
        if (chunk) controller.enqueue(chunk);
        else controller.close();
      },
    }),
  );

test('a service cannot fill the memory with one response', async () => {
  const bytes = new TextEncoder().encode('€');
  expect(await readText(responseOf([bytes.slice(0, 1), bytes.slice(1)]))).toBe('€');

  const megabyte = new Uint8Array(1_000_000);
  const large = responseOf(Array(10).fill(megabyte));
  await expect(readText(large)).rejects.toThrow('too large');
});
