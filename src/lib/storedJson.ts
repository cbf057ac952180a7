import { AsyncWrapperStorage } from './asyncWrapperStorage';

/**
 * Reads a saved list or record. A damaged item is logged and counts as absent: its data can be loaded
 * again, while an error would keep the wallet from starting.
 */
export async function loadStoredJson<Value>(
  key: string,
  isReadable: (value: unknown) => value is Value,
): Promise<Value | undefined> {
  try {
    const text = await AsyncWrapperStorage.getItem(key);
    if (text === null) return undefined;
    const value: unknown = JSON.parse(text);
    if (isReadable(value)) return value;
    throw new Error('The stored value has an unexpected structure');
  } catch (error) {
    debug.error(`The stored item "${key}" cannot be read`, error);
    return undefined;
  }
}

/** All lists together must fit into Android's storage, which holds 6 MB. */
const MAX_LIST_LENGTH = 200_000;

/**
 * Returns the entries of a list that can be saved, in the same order. Strangers can give a user any number
 * of accounts, with images of any size. So the images get only the room that the entries leave: no image
 * displaces another entry.
 */
export function entriesThatFit<Entry extends { avatar?: string | null }>(list: Entry[]): Entry[] {
  let room = MAX_LIST_LENGTH;
  const fits = (part: object) => {
    const { length } = JSON.stringify(part);
    if (length > room) return false;
    room -= length;
    return true;
  };
  return list
    .filter((entry) => fits({ ...entry, avatar: undefined }))
    .map((entry) => (fits({ avatar: entry.avatar }) ? entry : { ...entry, avatar: undefined }));
}

/** Saves a value, and never rejects. Most callers do not wait, since the value in memory is the one that is used. */
export const saveJson = (key: string, value: unknown): Promise<void> =>
  AsyncWrapperStorage.setItem(key, JSON.stringify(value)).catch((error) =>
    debug.error(`The item "${key}" was not saved`, error),
  );
