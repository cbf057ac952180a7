/*
 * Tests the order in which `RequestQueue` shows, runs and rejects requests. Both callbacks and the
 * simulated signing write to one log, so a single comparison covers what happened and in which
 * order.
 */
import { expect, test } from 'vitest';
import { RequestQueue } from './requestQueue';

function queueOf(...requests: string[]) {
  const log: string[] = [];
  const queue = new RequestQueue<string>({
    onNext: (request) => log.push(`show ${request ?? 'nothing'}`),
    reject: (request) => log.push(`reject ${request}`),
  });
  for (const request of requests) queue.add(request);
  // Starts an approval that stays pending until the returned function is called. If the queue
  // ignores the request, `finish` remains a function without effect.
  const approve = (request: string) => {
    let finish = () => {};
    const approval = queue.handle(request, () => {
      log.push(`sign ${request}`);
      return new Promise((resolve) => {
        finish = resolve;
      });
    });
    return () => {
      finish();
      return approval;
    };
  };
  return { queue, log, approve };
}

test('only the shown request can be approved or rejected, and only once', async () => {
  const { queue, log, approve } = queueOf('a', 'b');
  approve('b');
  const finish = approve('a');
  approve('a');
  queue.reject('a');
  // The log is compared before any await, so the signing must start synchronously within `handle`.
  expect(log).toEqual(['show a', 'sign a']);
  await finish();
  queue.reject('b');
  queue.reject('b');
  expect(log.slice(2)).toEqual(['show b', 'reject b', 'show nothing']);
});

// In the second half, "a" is already being signed and is spared, while "c" arrives after the
// rejection and is shown last.
test('leaving the account rejects all requests except one that has been approved', async () => {
  const shown = queueOf('a', 'b');
  shown.queue.rejectAll();
  shown.approve('a');
  expect(shown.log).toEqual(['show a', 'reject a', 'reject b', 'show nothing']);

  const { queue, log, approve } = queueOf('a', 'b');
  const finish = approve('a');
  queue.rejectAll();
  queue.add('c');
  await finish();
  expect(log).toEqual(['show a', 'sign a', 'reject b', 'show nothing', 'show c']);
});

test('requests can be rejected while they wait, and the others keep their order', () => {
  const { queue, log } = queueOf('a', 'b', 'c', 'd');
  queue.rejectWaiting((request) => request === 'c');
  // Each rejection brings up the next request, so "d" follows "b" directly.
  for (const request of 'abd') queue.reject(request);
  expect(log.slice(1)).toEqual([
    'reject c',
    'reject a',
    'show b',
    'reject b',
    'show d',
    'reject d',
    'show nothing',
  ]);
});

// "a" is shown and "b" to "k" are the ten that wait, which leaves "l" and "m" to be rejected.
test('further requests are rejected while ten others wait', () => {
  const { log } = queueOf(...'abcdefghijklm');
  expect(log).toEqual(['show a', 'reject l', 'reject m']);
});
