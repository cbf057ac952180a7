import { AppState, type AppStateStatus } from 'react-native';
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
  await pass();
  expect(onRead).not.toHaveBeenCalled();
  end();
  await pass();
  expect(onRead).toHaveBeenCalled();
});

test('an outcome counts as unread if the user has left the app at once', async () => {
  const listeners: ((state: AppStateStatus) => void)[] = [];
  vi.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener);
    return { remove: () => {} };
  });
  const onRead = vi.fn();
  noteRunningPayment(Promise.resolve());
  whenOutcomesAreRead().then(onRead);
  await pass(1000);
  for (const listener of listeners) listener('background');
  await pass();
  expect(onRead).not.toHaveBeenCalled();
  await pass();
  expect(onRead).toHaveBeenCalled();
});
