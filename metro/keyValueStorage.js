// Replaces WalletConnect's storage on phones. The original contains its own copy of WalletConnect's JSON
// parser, which long numbers make very slow (see safeJson.js).
import AsyncStorage from '@react-native-async-storage/async-storage';
import { safeJsonParse, safeJsonStringify } from './safeJson';

export class KeyValueStorage {
  getKeys() {
    return AsyncStorage.getAllKeys();
  }

  async getEntries() {
    const entries = await AsyncStorage.multiGet(await this.getKeys());
    return entries.map(([key, json]) => [key, safeJsonParse(json ?? '')]);
  }

  async getItem(key) {
    const json = await AsyncStorage.getItem(key);
    return json === null ? undefined : safeJsonParse(json);
  }

  async setItem(key, value) {
    await AsyncStorage.setItem(key, safeJsonStringify(value));
  }

  async removeItem(key) {
    await AsyncStorage.removeItem(key);
  }
}

export default KeyValueStorage;
