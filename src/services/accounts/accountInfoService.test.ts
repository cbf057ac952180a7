/*
 * Tests the cache of names and images with a fake repository in place of the chain, so that the
 * calls of `getAccountInfo` count the requests. The service is one shared object. Calling `start`
 * again therefore acts as a restart: it replaces the entries in memory by those that were saved,
 * and may switch the network.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_DAY, ONE_MINUTE } from '@/lib/time';
import { accountInfoService } from './accountInfoService';

const ITEM = 'accountsInfoCache';
const getAccountInfo = vi.fn();
const repositories = { account: { getAccountInfo } };
const start = (chainName: 'norvix' | 'norvix-test' = 'norvix') =>
  accountInfoService.initialize(repositories, chainName);
/**
 * `acc` and `verified` are fields that the service must not pass on. It copies only the name and
 * the avatar.
 */
const profile = (name: string, avatar = '') => ({ acc: 'any', name, avatar, verified: 1 });

beforeEach(() => {
  // The reset also removes the counted calls and any unused answers of the test before.
  getAccountInfo.mockReset().mockImplementation(async (actor) => profile(`${actor} of the chain`));
});
afterEach(() => vi.useRealTimers());

test('asks the chain for an account only once a week', async () => {
  // Only the date is faked, so timers that the storage may use still run.
  vi.useFakeTimers({ toFake: ['Date'] });
  await start();
  // "constructor" is a valid account name, and also a property of every object.
  const info = { name: 'constructor of the chain', avatar: '' };
  expect(await accountInfoService.getAccountInfo('constructor')).toEqual(info);
  // The age is counted in whole days: a minute before the week is over it is 6, which is still
  // less than 7.
  vi.advanceTimersByTime(7 * ONE_DAY - ONE_MINUTE);
  await start();
  expect(await accountInfoService.getAccountInfo('constructor')).toEqual(info);
  expect(getAccountInfo).toHaveBeenCalledOnce();

  vi.advanceTimersByTime(ONE_MINUTE);
  // The age is checked only when the cache is restored, so the old entry would still be returned
  // without this start.
  await start();
  await accountInfoService.getAccountInfo('constructor');
  expect(getAccountInfo).toHaveBeenCalledTimes(2);
});

test('a profile without name and image, or a missing one, is loaded again', async () => {
  await start();
  // The blank profile is cached but not used, so the second call asks again. Its missing answer is
  // returned as undefined, and the third call gets the default answer.
  getAccountInfo.mockResolvedValueOnce(profile('')).mockResolvedValueOnce(undefined);
  await accountInfoService.getAccountInfo('alice');
  expect(await accountInfoService.getAccountInfo('alice')).toBeUndefined();
  expect(await accountInfoService.getAccountInfo('alice')).toMatchObject({
    name: 'alice of the chain',
  });
});

test('accounts with the same name on both networks are kept apart', async () => {
  await start('norvix-test');
  let respond = (_: unknown) => {};
  getAccountInfo.mockReturnValueOnce(
    new Promise((resolve) => {
      respond = resolve;
    }),
  );
  // Not awaited, because the answer has to arrive after the switch. The key is built before the
  // request, so the profile is still stored as "norvix-test:alice".
  const late = accountInfoService.getAccountInfo('alice');
  await start('norvix');
  respond(profile('Alice of the test network'));
  await late;
  expect(await accountInfoService.getAccountInfo('alice')).toMatchObject({
    name: 'alice of the chain',
  });
  await start('norvix-test');
  expect(await accountInfoService.getAccountInfo('alice')).toMatchObject({
    name: 'Alice of the test network',
  });
});

test('saves the newest images that fit into the storage', async () => {
  await start();
  // The limit is 500,000 characters, filled from the newest entry. Carol leaves about 300,000,
  // huge is skipped, bob leaves about 100,000, and alice no longer fits.
  const sizes = { alice: 200_000, bob: 200_000, huge: 900_000, carol: 200_000 };
  for (const [actor, size] of Object.entries(sizes)) {
    accountInfoService.cacheAccount(actor, { name: actor, avatar: 'x'.repeat(size) });
  }
  const text = (await AsyncWrapperStorage.getItem(ITEM)) ?? '';
  expect(Object.keys(JSON.parse(text))).toEqual(['bob', 'carol']);
  // The limit applies only to what is saved. In memory alice is still there.
  expect(await accountInfoService.getAccountInfo('alice')).toMatchObject({ name: 'alice' });
});

// The first text is not valid JSON, the others have the wrong shape. An entry of null would throw
// as soon as its date is read.
test.each(['{"alice":', '[1]', 'null', '{"alice":null}'])(
  'starts with an empty cache if the saved item is %s',
  async (text) => {
    await AsyncWrapperStorage.setItem(ITEM, text);
    await start();
    expect(await accountInfoService.getAccountInfo('alice')).toMatchObject({
      name: 'alice of the chain',
    });
  },
);
