/*
 * Drives the toast module with fake timers and a simulated visibility, and reads the result
 * through shownToasts. The shown toasts, the held ones and their timers are module state, so
 * without the clean-up after each test one test would see the toasts of another.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setVisibility } from '@/platform/device/visibilityForTests';
import { Colors } from '@/theme/theme';
import { EToastPlacement } from '@/types/feedback';
import {
  holdToasts,
  shownToasts,
  styles,
  toast,
  toastOptions,
  useToast,
  whenToastIsGone,
} from './toast';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  toast.hideAll();
  vi.useRealTimers();
});
const messages = () => shownToasts.get().map(({ message }) => message);

test('the caller’s options replace the defaults, but not the style of an error or a success', () => {
  toast.error('No connection', { duration: 10_000, style: { backgroundColor: 'blue' } });
  useToast().success('Copied', { placement: EToastPlacement.top });
  expect(shownToasts.get()).toMatchObject([
    { placement: 'bottom', duration: 10_000, style: [styles.common, styles.error] },
    { ...toastOptions, placement: 'top', style: [styles.common, styles.success] },
  ]);
  // Would fail if the caller's blue had been merged into the shared style object.
  expect(styles.error.backgroundColor).toBe(Colors.negative);
});

test('toasts disappear after their duration or when they are hidden', () => {
  toast.error('long', { duration: 10_000 });
  const warning = toast.show('until the condition ends', { duration: 1_000_000 });
  toast.success('short');
  vi.advanceTimersByTime(4000);
  expect(messages()).toEqual(['long', 'until the condition ends']);
  toast.hide(warning);
  // Hiding an id a second time finds neither a timer nor a toast, and must not remove another one.
  toast.hide(warning);
  expect(messages()).toEqual(['long']);
  vi.advanceTimersByTime(6000);
  expect(messages()).toEqual([]);
});

test('somebody who has left the app sees the toasts for the rest of their duration later', async () => {
  toast.success('Your transaction was sent');
  vi.advanceTimersByTime(1000);
  setVisibility('hidden');
  toast.success('Another one');
  toast.show('You have a pending transaction', { duration: 1_000_000 });
  const isRead = vi.fn();
  whenToastIsGone().then(isRead);
  vi.advanceTimersByTime(60_000);
  setVisibility('visible');
  // The first toast used 1000 of its 4000 ms before the app was hidden, so 3000 remain. After 2999
  // it is still there, after 3999 it is gone, and the second, which starts only now, has 1 ms
  // left.
  await vi.advanceTimersByTimeAsync(2999);
  expect(messages()).toHaveLength(3);
  await vi.advanceTimersByTimeAsync(1000);
  expect(messages()).toHaveLength(2);
  expect(isRead).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(messages()).toEqual(['You have a pending transaction']);
  expect(isRead).toHaveBeenCalled();
});

test('a service cannot freeze the app with a long text', () => {
  toast.error('a'.repeat(3_000_000));
  expect(messages()).toEqual(['a'.repeat(500)]);
});

test('toasts that were held back appear later, each message once and for its whole duration', () => {
  toast.success('before');
  vi.advanceTimersByTime(3000);
  const release = holdToasts();
  for (let count = 0; count < 8; count += 1) toast.error('meanwhile');
  // A held toast has no timer yet, so hide has to take it out of the held list.
  toast.hide(toast.error('no longer true'));
  vi.advanceTimersByTime(60_000);
  expect(messages()).toEqual([]);
  release();
  // "before" had 1000 ms left when it was held, but release displays it anew with the full 4000.
  vi.advanceTimersByTime(3999);
  expect(messages()).toEqual(['before', 'meanwhile']);
  vi.advanceTimersByTime(1);
  expect(messages()).toEqual([]);
});
