import { type KeyValueStorage, keyValueStorage } from '@/platform/device/storage';

/**
 * Stores what the wallet remembers between runs, apart from secrets. Everything is stored here, under
 * the names of `EStoreKeys`. Values are not converted, and every error reaches the caller.
 */
export const AsyncWrapperStorage: KeyValueStorage = keyValueStorage;
