import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { isSessionKey, sessionKeyRecord, withoutSessionKey } from '@/services/web/sessionKey';
import type { AuthRecord } from '@/types/accounts';

/**
 * The account as the browser build can enter it: with the key that the page has in its memory. One
 * that has chosen a key of its device keeps it; one whose key was forgotten comes without any.
 */
export async function withKeyInMemory(auth: AuthRecord): Promise<AuthRecord> {
  if (target !== 'web' || (auth.selectedWaKey && !isSessionKey(auth.selectedWaKey))) return auth;
  const held = await keychainAccessService.getAllKeys();
  const publicKey = auth.keys?.find((key) => held.includes(key));
  const stored = withoutSessionKey(auth);
  if (!publicKey) return stored;
  const key = sessionKeyRecord(publicKey);
  return { ...stored, selectedWaKey: key, waKeys: [key, ...(stored.waKeys ?? [])] };
}
