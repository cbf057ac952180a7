/** Honest responses on Norvix, the only network of the browser build, have a megabyte or two. */
const MAX_BYTES = 5_000_000;

/**
 * Returns the body of a response, and throws if it is too large. A service could otherwise freeze the page at each start
 * with a few hundred kilobytes, which the browser decompresses to gigabytes.
 */
export async function readText({ body }: Response): Promise<string> {
  if (!body) return '';
  const reader = body.getReader();
  const decoder = new TextDecoder();
  let size = 0;
  let text = '';
  for (;;) {
    const { done, value } = await reader.read();
    if (done) return text + decoder.decode();
    size += value.length;
    if (size > MAX_BYTES) throw new Error('The response is too large');
    text += decoder.decode(value, { stream: true });
  }
}
