import AsyncStorage from '@react-native-async-storage/async-storage';

/** Stores strings on the device. Writes to a key are applied in the order in which they were issued. */
export interface KeyValueStorage {
  /** Returns null if there is no such item. */
  getItem(key: string): Promise<string | null>;
  setItem(key: string, value: string): Promise<void>;
  removeItem(key: string): Promise<void>;
}

/** In the browser this is `window.localStorage`, under the same keys. */
export const keyValueStorage: KeyValueStorage = {
  getItem: (key) => AsyncStorage.getItem(key),
  setItem: (key, value) => AsyncStorage.setItem(key, value),
  removeItem: (key) => AsyncStorage.removeItem(key),
};

/** Reads an item synchronously, which only browsers can do. */
export const readItemInBrowser = (key: string): string | null => localStorage.getItem(key);
