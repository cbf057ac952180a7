import { expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { configureStore } from '@/store/configureStore';
import type { RepositorySet } from '@/types/repositories';
import { tryPin } from './operations';

/** Lets only as much be written as a storage with this number of free bytes could hold. */
function limitStorage(free: { bytes: number }) {
  const { setItem, getItem, removeItem } = AsyncWrapperStorage;
  const lengthOf = async (key: string) => (await getItem(key))?.length ?? 0;
  vi.spyOn(AsyncWrapperStorage, 'setItem').mockImplementation(async (key, value) => {
    const growth = value.length - (await lengthOf(key));
    if (growth > free.bytes) throw new Error('database or disk is full');
    free.bytes -= growth;
    await setItem(key, value);
  });
  vi.spyOn(AsyncWrapperStorage, 'removeItem').mockImplementation(async (key) => {
    free.bytes += await lengthOf(key);
    await removeItem(key);
  });
}

test('a full storage refuses no right PIN, and counts the wrong ones', async () => {
  await keychainAccessService.setItem('PUB_K1_of_the_user', 'a secret', { pin: '123456' });
  await AsyncWrapperStorage.setItem('accountsInfoCache', '{}'.padEnd(1000));
  limitStorage({ bytes: 0 });
  // The first start must save the item for the first time.
  const open = async () => {
    const { store, persistor } = configureStore({} as RepositorySet);
    await persistor.persist();
    return store;
  };
  const store = await open();
  const outcomes = [];
  for (const pin of ['000000', '111111', '123456', '000000']) {
    outcomes.push(await store.dispatch(tryPin(pin)));
  }
  expect(outcomes).toEqual(['wrong', 'wrong', 'right', 'wrong']);
  expect((await open()).getState().entryAttempts).toEqual({ attemptsCount: 1 });
  vi.restoreAllMocks();
});
