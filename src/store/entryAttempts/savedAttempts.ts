import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { number, object, partial } from '@/lib/shape';
import { loadStoredJson } from '@/lib/storedJson';
import { EStoreKeys } from '@/types/storeKeys';
import type { EntryAttemptsState } from './state';

// A PIN is checked only after its attempt was saved. So the right PIN would be refused if this failed
// because the storage is full. For this reason the count of wrong PINs is an item of its own, and always has
// the same length: a full storage can still replace it.

const ITEM_LENGTH = 250;

/** These items are removed if the storage has no room even for the first count. */
const DISPENSABLE_ITEMS = [EStoreKeys.AccountsInfoCache, EStoreKeys.BrokenState];

export async function saveEntryAttempts(attempts: EntryAttemptsState): Promise<void> {
  const item = JSON.stringify(attempts).padEnd(ITEM_LENGTH);
  const save = () => AsyncWrapperStorage.setItem(EStoreKeys.EntryAttempts, item);
  await save().catch(async () => {
    for (const name of DISPENSABLE_ITEMS) await AsyncWrapperStorage.removeItem(name);
    await save();
  });
}

export const isEntryAttempts = (value: unknown): value is EntryAttemptsState =>
  partial({
    attemptsCount: (count) => Number.isInteger(count) && Number(count) >= 0,
    unlockingTime: number,
    steadyUnlockingTime: object({ milliseconds: number }),
  })(value);

export const loadEntryAttempts = (): Promise<EntryAttemptsState | undefined> =>
  loadStoredJson(EStoreKeys.EntryAttempts, isEntryAttempts);
