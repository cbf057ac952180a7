import { afterEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_HOUR, ONE_MINUTE } from '@/lib/time';

const askUser = vi.hoisted(() => vi.fn());
vi.mock('../feedback/askUser', () => ({ askUser }));

/** Starts the app again: only what is stored remains. */
async function restart() {
  vi.resetModules();
  const { SiteReceipts } = await import('./siteReceipts');
  return new SiteReceipts<string>();
}

afterEach(async () => {
  vi.restoreAllMocks();
  vi.resetModules();
  await AsyncWrapperStorage.removeItem('sitePayments');
});

test('the user is asked before a payment is repeated whose site has not heard of it, even after a restart', async () => {
  const receipts = await restart();
  expect(await receipts.find('a loaf')).toBeUndefined();
  // The payment has failed, so the next one repeats nothing.
  expect(await receipts.find('a loaf')).toBeUndefined();
  receipts.add('a loaf', 'its receipt');
  askUser.mockResolvedValue(false);
  expect(await receipts.find('a loaf')).toEqual({ receipt: 'its receipt' });
  expect(askUser).toHaveBeenCalledTimes(1);

  const restarted = await restart();
  expect(await restarted.find('a cake')).toBeUndefined();
  expect(await restarted.find('a loaf')).toEqual({});
  expect(askUser).toHaveBeenCalledTimes(2);

  // The network is busy, and the payment still waits for its block.
  const clock = vi.spyOn(Date, 'now');
  clock.mockReturnValue(Date.now() + 50 * ONE_MINUTE);
  expect(await restarted.find('a loaf')).toEqual({});
  expect(askUser).toHaveBeenCalledTimes(3);

  clock.mockReturnValue(Date.now() + ONE_HOUR);
  expect(await (await restart()).find('a loaf')).toBeUndefined();
  expect(askUser).toHaveBeenCalledTimes(3);
});
