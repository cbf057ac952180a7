import { type KeyValueStorage, keyValueStorage } from '@/platform/device/storage';

/**
 * What the wallet remembers between runs, apart from secrets. Every reader and writer uses this
 * one storage, under the names of `EStoreKeys`. It converts nothing and passes every failure on.
 */
export const AsyncWrapperStorage: KeyValueStorage = keyValueStorage;
