import { createServer, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { afterEach, expect, test, vi } from 'vitest';
import { fetchJsonSafely } from './http';

let server: Server | undefined;

async function serve(listener: RequestListener): Promise<string> {
  const started = createServer(listener);
  server = started;
  await new Promise<void>((resolve) => started.listen(0, '127.0.0.1', resolve));
  return `http://127.0.0.1:${(started.address() as AddressInfo).port}/data`;
}

afterEach(() => {
  server?.closeAllConnections();
  server?.close();
  vi.restoreAllMocks();
});

const json = 'application/json; charset=utf-8';
const long = '{"reason":"'.padEnd(500, 'x');

test.each([
  { status: 200, type: json, body: '{"a":[1]}', result: { a: [1] } },
  { status: 500, type: json, body: long, failure: 'HTTP 500: Out of order', log: 'API error' },
  {
    status: 200,
    type: 'text/html; charset=utf-8',
    body: '{"a":1}',
    failure: 'Expected JSON but got text/html; charset=utf-8',
    log: 'Expected JSON',
  },
  { status: 200, body: '{}', failure: 'Expected JSON but got ', log: 'Expected JSON' },
  { status: 200, type: json, body: '{"a":', failure: /JSON|end of/i },
])(
  'returns JSON or throws the reason: $status $type',
  async ({ status, type, body, ...expected }) => {
    const log = vi.spyOn(debug, 'error').mockImplementation(() => {});
    const url = await serve((_, response) => {
      response.writeHead(status, 'Out of order', type ? { 'Content-Type': type } : {}).end(body);
    });

    const response = fetchJsonSafely(url);
    if (expected.failure === undefined) await expect(response).resolves.toEqual(expected.result);
    else {
      const message = await response.then(String, (error: Error) => error.message);
      if (typeof expected.failure === 'string') expect(message).toBe(expected.failure);
      else expect(message).toMatch(expected.failure);
    }

    expect(log.mock.calls.map(([message]) => message)).toEqual(expected.log ? [expected.log] : []);
    if (expected.log) {
      expect(log.mock.calls[0]?.[1]).toMatchObject({ url, text: body.slice(0, 200) });
    }
  },
);

test('aborts a request if the response does not begin in time', async () => {
  const url = await serve(() => {});

  await expect(fetchWithTimeout(url, { timeout: 50 })).rejects.toMatchObject({
    name: 'AbortError',
  });
  await expect(fetchJsonSafely(url, { timeout: 60 })).rejects.toThrow(
    `Request to ${url} was aborted after a timeout of 60 ms`,
  );
});

test('aborts a request if the body is not complete in time', async () => {
  const url = await serve((_, response) => {
    response.writeHead(200, { 'Content-Type': json }).write('{"late":');
  });

  await expect(fetchJsonSafely(url, { timeout: 200 })).rejects.toThrow('timeout of 200 ms');
});

test('sends the given method and body, and rejects if the service cannot be reached', async () => {
  const sent: unknown[] = [];
  const url = await serve((request, response) => {
    request.on('data', (body) => sent.push(request.method, String(body)));
    request.on('end', () => response.writeHead(404).end());
  });

  const response = await fetchWithTimeout(url, { method: 'POST', body: '{"sig":1}' });
  expect(response.status).toBe(404);
  expect(sent).toEqual(['POST', '{"sig":1}']);

  const refused = await fetchWithTimeout('http://127.0.0.1:1/', {}).catch((error) => error);
  expect(refused.name).not.toBe('AbortError');
});
