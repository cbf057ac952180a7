import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { forgetFailedNodes } from './failedNodes';
import { NodeClient } from './nodeClient';
import { TransactionApi } from './transactionApi';

beforeEach(() => {
  forgetFailedNodes();
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** No request gets a response, as on a phone with bad reception. */
const hang = (_: string, { signal }: { signal: AbortSignal }) =>
  new Promise((_resolve, reject) => {
    signal.addEventListener('abort', () => reject(new Error('aborted')));
  });
const refuse = async () => {
  throw new TypeError('Failed to fetch');
};
const nodes = ['https://a.example', 'https://b.example', 'https://c.example'];

test.each([
  ['refuses', refuse],
  ['hangs', hang],
])(
  'if the connection %s, the user learns within 25 seconds that nothing was sent',
  async (_, fetch) => {
    vi.stubGlobal('fetch', fetch);
    const api = new TransactionApi(new NodeClient(nodes, { maxSecondsApart: 20 }), '');
    // The confirmation opens, and the user presses at once.
    api.prefetchHeader({ blocksBehind: 300 });
    const told = vi.fn();
    api.takeHeader({}, { blocksBehind: 300 }).catch(told);
    await vi.advanceTimersByTimeAsync(25_000);
    expect(told).toHaveBeenCalled();
  },
);

test('a read succeeds although every open request hangs when the phone changes its network', async () => {
  const changedAt = Date.now() + 9000;
  vi.stubGlobal('fetch', (...request: Parameters<typeof hang>) =>
    Date.now() < changedAt ? hang(...request) : Response.json(['5.0000 NVX']),
  );
  const reading = new NodeClient(nodes).readAgreedList((node) =>
    node.get_currency_balance('eosio.token', 'alice'),
  );
  const read = expect(reading).resolves.toEqual(['5.0000 NVX']);
  await vi.advanceTimersByTimeAsync(11_000);
  await read;
});
