import { afterEach, expect, test, vi } from 'vitest';
import { callbackURIWithError, callbackURIWithProcessed } from './callbacks';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Runs `send` for ten minutes, and returns the bodies of its requests. */
async function bodiesOf(send: () => Promise<void>, responses: (Response | Error)[]) {
  vi.useFakeTimers();
  const bodies: string[] = [];
  vi.stubGlobal('fetch', async (_url: string, { body }: { body: string }) => {
    bodies.push(body);
    const response = responses.shift() ?? new Response(null, { status: 503 });
    if (response instanceof Error) throw response;
    return response;
  });
  const sending = send();
  await vi.advanceTimersByTimeAsync(600_000);
  await sending;
  return bodies;
}

const url = 'https://bakery.example/paid';

test('a result is sent until the site accepts it, but only for some minutes', async () => {
  const send = () => callbackURIWithProcessed(url, { tx: '1' });
  const lost = new Error('Failed to fetch');
  const refused = new Response('', { status: 503 });
  expect(await bodiesOf(send, [lost, refused, new Response('')])).toEqual(
    Array(3).fill('{"tx":"1"}'),
  );
  expect((await bodiesOf(send, [])).length).toBeGreaterThan(50);
});

test('a rejection is sent once, and nothing is sent to a URL that is not on the web', async () => {
  const reject = () => callbackURIWithError(url, 'No');
  expect(await bodiesOf(reject, [])).toEqual(['{"rejected":"No"}']);
  expect(await bodiesOf(() => callbackURIWithProcessed('file:///etc', {}), [])).toEqual([]);
});

test('the response of a site is not downloaded, since it could fill the memory', async () => {
  const endless = new Response(new ReadableStream());
  const fetch = vi.fn<typeof globalThis.fetch>(async () => endless);
  vi.stubGlobal('fetch', fetch);
  await callbackURIWithProcessed(url, {});
  expect(fetch.mock.calls).toMatchObject([[url, { signal: { aborted: true } }]]);
});
