import { AsyncWrapperStorage } from './asyncWrapperStorage';

/**
 * Reads a saved list or record. An item that does not hold what it should is logged and counts as
 * absent: what it held can be loaded anew, while a failed start would leave the wallet closed.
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
    throw new Error('It holds something else');
  } catch (error) {
    debug.error(`The stored item "${key}" cannot be read`, error);
    return undefined;
  }
}

/** Nobody waits for the writing: the value in memory is the one that counts. */
export function saveJson(key: string, value: unknown): void {
  AsyncWrapperStorage.setItem(key, JSON.stringify(value)).catch((error) =>
    debug.error(`The item "${key}" was not saved`, error),
  );
}
