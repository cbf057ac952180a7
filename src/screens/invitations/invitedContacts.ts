import { loadStoredJson, saveJson } from '@/lib/storedJson';
import { EStoreKeys } from '@/types/storeKeys';

const isIdList = (value: unknown): value is string[] =>
  Array.isArray(value) && value.every((id) => typeof id === 'string');

export const getInvitedContactsIDs = async (): Promise<string[]> =>
  (await loadStoredJson(EStoreKeys.InvitedContactsIDs, isIdList)) ?? [];

export async function setInvitedContactId(id: string): Promise<void> {
  const ids = await getInvitedContactsIDs();
  if (!ids.includes(id)) saveJson(EStoreKeys.InvitedContactsIDs, [...ids, id]);
}
