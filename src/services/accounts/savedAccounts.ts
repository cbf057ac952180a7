import { listOf, nullish, object, optional, string } from '@/lib/shape';
import { entriesThatFit, loadStoredJson, saveJson } from '@/lib/storedJson';
import { withoutEnteredKeys } from '@/services/web/enteredKey';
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

/** Saves a list of accounts. If it is too long, the last accounts are left out, or their images. */
export const saveAccounts = (item: string, accounts: AuthRecord[]): Promise<void> =>
  saveJson(item, entriesThatFit(accounts.map(withoutEnteredKeys)));
