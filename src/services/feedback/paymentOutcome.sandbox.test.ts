/*
 * Checks with fake timers that whenOutcomesAreRead resolves only once the noted payments have
 * ended and the app has then been in front for a toast's duration.
 */
import { AppState } from 'react-native';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { noteRunningPayment, whenOutcomesAreRead } from './paymentOutcome';
import { toastOptions } from './toast';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const pass = (ms = toastOptions.duration) => vi.advanceTimersByTimeAsync(ms);

test('a request also waits for the outcome of a payment that was made while it waited', async () => {
  const onRead = vi.fn();
  noteRunningPayment(Promise.resolve());
  whenOutcomesAreRead().then(onRead);
  await pass(toastOptions.duration - 1);
  let end = () => {};
  noteRunningPayment(
    new Promise<void>((resolve) => {
      end = resolve;
    }),
  );
  // By now the first outcome has been read, but the second payment replaced the awaited promise,
  // so the loop goes round again.
  await pass();
  expect(onRead).not.toHaveBeenCalled();
  end();
  await pass();
  expect(onRead).toHaveBeenCalled();
});

test('an outcome counts as read when the app was in front for some seconds, also in several short looks', async () => {
  const state = vi.spyOn(AppState, 'currentState', 'get');
  const onRead = vi.fn();
  noteRunningPayment(Promise.resolve());
  whenOutcomesAreRead().then(onRead);
  // With a duration of 4000 ms this makes four looks of 1000 ms. The longer spells in the
  // background must add nothing.
  for (let seen = 0; seen < toastOptions.duration; seen += 1000) {
    expect(onRead).not.toHaveBeenCalled();
    state.mockReturnValue('active');
    await pass(1000);
    state.mockReturnValue('background');
    await pass();
  }
  expect(onRead).toHaveBeenCalled();
});
