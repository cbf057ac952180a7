import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { isNorvixPubKey } from '@/services/keys/keyFormats';
import { enteredKeyRecord, isEnteredKey, withoutEnteredKeys } from '@/services/web/enteredKey';
import type { AuthRecord } from '@/types/accounts';

/**
 * In the browser build, selects the key with which an account signs: the key that the user has typed, which
 * the page has only in memory, or none after a reload. If the user has selected a passkey, the account stays
 * as it is.
 */
export async function withKeyInMemory(auth: AuthRecord): Promise<AuthRecord> {
  if (target !== 'web' || (auth.selectedWaKey && !isEnteredKey(auth.selectedWaKey))) return auth;
  const keysInMemory = await keychainAccessService.getAllKeys();
  const publicKey = auth.keys?.find((key) => isNorvixPubKey(key) && keysInMemory.includes(key));
  const stored = withoutEnteredKeys(auth);
  if (!publicKey) return stored;
  const key = enteredKeyRecord(publicKey);
  return { ...stored, selectedWaKey: key, waKeys: [key, ...(stored.waKeys ?? [])] };
}
