import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { object, string } from '@/lib/shape';
import type { WaKeyRecord } from '@/types/accounts';

/**
 * Puts an account's credential keys in the order that was saved last time, with new keys before them, and
 * saves the result.
 */
export async function sortAndSaveWaKeys(
  keys: readonly WaKeyRecord[],
  actor: string,
): Promise<WaKeyRecord[]> {
  const item = `waKeys:${actor}`;
  const saved = keys.length > 0 ? parseKeys(await AsyncWrapperStorage.getItem(item)) : [];
  // The index of a new key is -1, so that it comes first.
  const indexOf = ({ fullKey }: WaKeyRecord) => saved.findIndex((key) => key.fullKey === fullKey);
  const sorted = [...keys].sort((a, b) => indexOf(a) - indexOf(b));
  await AsyncWrapperStorage.setItem(item, JSON.stringify(sorted));
  return sorted;
}

function parseKeys(text: string | null): Pick<WaKeyRecord, 'fullKey'>[] {
  if (!text) return [];
  try {
    const keys: unknown = JSON.parse(text);
    return Array.isArray(keys) ? keys.filter(object({ fullKey: string })) : [];
  } catch (error) {
    debug.error('Error while parsing storedKeys', error);
    return [];
  }
}
