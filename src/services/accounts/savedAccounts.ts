import { listOf, nullish, object, optional, string } from '@/lib/shape';
import { loadStoredJson } from '@/lib/storedJson';
import type { AuthRecord } from '@/types/accounts';

const waKey = object({ fullKey: string, key: object({ key: Array.isArray, rpid: string }) });

export const authShape = object({
  actor: optional(string),
  permission: optional(string),
  keys: optional(listOf(string)),
  addresses: optional(listOf(string)),
  name: nullish(string),
  avatar: nullish(string),
  walletType: optional(string),
  selectedWaKey: optional(waKey),
  waKeys: optional(listOf(waKey)),
});

/**
 * Loads a saved list of accounts. Entries that cannot be read are left out: a log-in finds these
 * accounts again by their keys.
 */
export async function loadSavedAccounts(item: string): Promise<AuthRecord[]> {
  const entries = (await loadStoredJson(item, Array.isArray)) ?? [];
  const accounts = entries.filter(authShape);
  if (accounts.length < entries.length) debug.error(`An account in "${item}" cannot be read`);
  return accounts;
}
