// Replaces WalletConnect's storage on phones. The original contains its own copy of WalletConnect's JSON
// parser, which long numbers make very slow (see safeJson.js).
import AsyncStorage from '@react-native-async-storage/async-storage';
import { safeJsonParse, safeJsonStringify } from './safeJson';

/**
 * The maximum length of an item. Android stores 6 MB in all, a character can take 3 bytes, and a site can
 * fill several items: WalletConnect saves its messages, requests and sessions.
 */
const MAX_LENGTH = 200_000;

/** Converts a value to JSON. If it is too long, the largest entries of the list or record are left out. */
function stringifyWhatFits(value) {
  const json = safeJsonStringify(value);
  if (json.length <= MAX_LENGTH || typeof value !== 'object') return json;
  const sizes = Object.entries(value).map(([key, entry]) => [
    key,
    key.length + safeJsonStringify(entry).length + '"":,'.length,
  ]);
  let room = MAX_LENGTH;
  const fits = new Set();
  for (const [key, size] of sizes.sort(([, a], [, b]) => a - b)) {
    room -= size;
    if (room > 0) fits.add(key);
  }
  const entries = Object.entries(value).filter(([key]) => fits.has(key));
  return safeJsonStringify(
    Array.isArray(value) ? entries.map(([, entry]) => entry) : Object.fromEntries(entries),
  );
}

export class KeyValueStorage {
  getKeys() {
    return AsyncStorage.getAllKeys();
  }

  async getEntries() {
    const entries = await AsyncStorage.multiGet(await this.getKeys());
    return entries.map(([key, json]) => [key, safeJsonParse(json ?? '')]);
  }

  async getItem(key) {
    const value = safeJsonParse((await AsyncStorage.getItem(key)) ?? '');
    // WalletConnect reads only lists and records here. A string is a damaged one and counts as absent, because
    // with it WalletConnect could never start again.
    return typeof value === 'string' ? undefined : value;
  }

  async setItem(key, value) {
    await AsyncStorage.setItem(key, stringifyWhatFits(value));
  }

  async removeItem(key) {
    await AsyncStorage.removeItem(key);
  }
}

export default KeyValueStorage;
