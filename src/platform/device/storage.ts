import AsyncStorage from '@react-native-async-storage/async-storage';

/** Stores strings on the device. Writes to a key are applied in the order in which they were issued. */
export interface KeyValueStorage {
  /** Returns null if there is no such item. */
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}

/** Android can't read back an item of more than 2 MB, and a character may take 3 bytes. */
export const MAX_ITEM_LENGTH = 600_000;

/** In the browser this is `window.localStorage`, under the same keys. */
export const keyValueStorage: KeyValueStorage = {
  getItem: (key) => AsyncStorage.getItem(key),
  async setItem(key, value) {
    if (value.length > MAX_ITEM_LENGTH) throw new Error('The item is too long to be read back');
    await AsyncStorage.setItem(key, value);
  },
  removeItem: (key) => AsyncStorage.removeItem(key),
};

/** Reads an item synchronously, which only browsers can do. */
export const readItemInBrowser = (key: string): string | null => localStorage.getItem(key);
