import { type KeyValueStorage, keyValueStorage } from '@/platform/device/storage';

/**
 * Stores everything that the wallet remembers between runs, except secrets, under the names that
 * `EStoreKeys` describes. Values are not converted, and every error reaches the caller.
 */
export const AsyncWrapperStorage: KeyValueStorage = keyValueStorage;
