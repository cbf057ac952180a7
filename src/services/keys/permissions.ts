/*
 * Picks the account permission for signing: a given permission wins, then the kind of credential
 * key decides, and without either it throws.
 */
import type { WaKeyRecord } from '@/types/accounts';
import { RSA_CODE_PERM, WA_PERM } from '@/types/contractNames';

/** Returns the account permission with which a credential key signs. */
export function waKeyToPerm(waKey: WaKeyRecord): string {
  if (waKey.isEcc) return WA_PERM;
  if (waKey.isRsa || waKey.isEth) return RSA_CODE_PERM;
  throw new Error('Key not supproted');
}

export function getPermission(actor: string, permission?: string, waKey?: WaKeyRecord): string {
  // An empty string counts as not given.
  if (permission) return permission;
  if (waKey) return waKeyToPerm(waKey);
  throw new Error(`No tolvane account found for ${actor}`);
}
