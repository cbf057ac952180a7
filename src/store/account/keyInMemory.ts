import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { isSessionKey, sessionKeyRecord, withoutSessionKey } from '@/services/web/sessionKey';
import type { AuthRecord } from '@/types/accounts';

/**
 * Selects the key with which an account signs in the browser build: the one that the page has in
 * memory, or none after a reload. If the user has selected a passkey, the account stays as it is.
 */
export async function withKeyInMemory(auth: AuthRecord): Promise<AuthRecord> {
  if (target !== 'web' || (auth.selectedWaKey && !isSessionKey(auth.selectedWaKey))) return auth;
  const keysInMemory = await keychainAccessService.getAllKeys();
  const publicKey = auth.keys?.find((key) => keysInMemory.includes(key));
  const stored = withoutSessionKey(auth);
  if (!publicKey) return stored;
  const key = sessionKeyRecord(publicKey);
  return { ...stored, selectedWaKey: key, waKeys: [key, ...(stored.waKeys ?? [])] };
}
