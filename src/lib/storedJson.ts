import { AsyncWrapperStorage } from './asyncWrapperStorage';

/**
 * Reads a saved list or record. A damaged item is logged and counts as absent: its data can be loaded
 * again, while an error would keep the wallet from starting.
 */
export async function loadStoredJson<Value>(
  key: string,
  isReadable: (value: unknown) => value is Value,
): Promise<Value | undefined> {
  const text = await AsyncWrapperStorage.getItem(key);
  if (text === null) return undefined;
  try {
    const value: unknown = JSON.parse(text);
    if (isReadable(value)) return value;
    throw new Error('The stored value has an unexpected structure');
  } catch (error) {
    debug.error(`The stored item "${key}" cannot be read`, error);
    return undefined;
  }
}

/** Saves a value without making the caller wait, since the value in memory is the one that is used. */
export function saveJson(key: string, value: unknown): void {
  AsyncWrapperStorage.setItem(key, JSON.stringify(value)).catch((error) =>
    debug.error(`The item "${key}" was not saved`, error),
  );
}
