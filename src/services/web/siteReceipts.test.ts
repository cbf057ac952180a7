import { afterEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_HOUR, ONE_MINUTE } from '@/lib/time';

const askUser = vi.hoisted(() => vi.fn());
vi.mock('../feedback/askUser', () => ({ askUser }));

/** Starts the app again: only what is stored remains. */
async function restart() {
  vi.resetModules();
  return import('./siteReceipts');
}

afterEach(async () => {
  vi.restoreAllMocks();
  vi.resetModules();
  await AsyncWrapperStorage.removeItem('sitePayments');
});

test('the user is asked before a payment is repeated whose site has not heard of it, even after a restart', async () => {
  const { findRepeated, rememberPayment } = await restart();
  // The user has cancelled this one at the PIN, so that the next one repeats nothing.
  expect(await findRepeated('a cake')).toBeUndefined();
  await rememberPayment('a loaf');
  // The payment has failed.
  expect(await findRepeated('a loaf')).toBeUndefined();
  await rememberPayment('a loaf', 'its receipt');
  askUser.mockResolvedValue(false);
  expect(await findRepeated('a loaf')).toEqual({ receipt: 'its receipt' });
  expect(askUser).toHaveBeenCalledTimes(1);

  const restarted = await restart();
  expect(await restarted.findRepeated('a cake')).toBeUndefined();
  // The network is busy, and the payment still waits for its block.
  const clock = vi.spyOn(Date, 'now');
  clock.mockReturnValue(Date.now() + 50 * ONE_MINUTE);
  expect(await restarted.findRepeated('a loaf')).toEqual({ receipt: 'its receipt' });
  expect(askUser).toHaveBeenCalledTimes(2);

  clock.mockReturnValue(Date.now() + ONE_HOUR);
  expect(await (await restart()).findRepeated('a loaf')).toBeUndefined();
  expect(askUser).toHaveBeenCalledTimes(2);
});

test('for each request the user is asked only once whether he wants another payment', async () => {
  const { findRepeated, rememberPayment, wantsAnother } = await restart();
  await rememberPayment('a loaf', 'its receipt');
  askUser.mockReset().mockResolvedValue(true);
  expect(await findRepeated('a loaf')).toBeUndefined();
  expect(await wantsAnother()).toBe(true);
  expect(askUser).toHaveBeenCalledTimes(1);
  expect(await findRepeated('a cake')).toBeUndefined();
  expect(await wantsAnother()).toBe(true);
  expect(askUser).toHaveBeenCalledTimes(2);
});

test('a payment is saved before it is broadcast', async () => {
  const { rememberPayment } = await restart();
  const { AsyncWrapperStorage: storage } = await import('@/lib/asyncWrapperStorage');
  const { setItem } = storage;
  vi.spyOn(storage, 'setItem').mockImplementation(async (...item) => {
    await new Promise((resolve) => setTimeout(resolve, 50));
    await setItem(...item);
  });
  await rememberPayment('a loaf');
  expect(await AsyncWrapperStorage.getItem('sitePayments')).not.toBeNull();
});
