import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { isSessionKey } from '@/services/web/sessionKey';
import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import { EBlockchains } from '@/types/chains';
import type { StoreOperation } from '../state';
import { getAccountsForPbKey, openSecret } from './accountsOfTypedKey';
import { setAccountCurrentAuthAndUpdateAllAuthsActionCreator } from './actions';
import { credentialKeysOf } from './credentialKeys';
import { withKeyInMemory } from './keyInMemory';

// The keys with which the browser build signs for the current account.

/** The key is valid, but belongs to another account. */
export class OtherAccountError extends Error {}

/**
 * Accepts the phrase or private key of the current account again, after a reload of the page has
 * lost it.
 *
 * @throws OtherAccountError, and the errors of a log-in
 */
export const reenterKey =
  (text: string): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const auth = currentAuthSelector(getState());
    if (!auth) return;
    const { secret, publicKey } = await dispatch(openSecret(text));
    const permission = await dispatch(permissionOf(publicKey, auth));
    if (!permission) throw new OtherAccountError();
    await keychainAccessService.setItem(publicKey, secret);
    const { selectedWaKey, ...stored } = auth;
    const entered = await withKeyInMemory({ ...stored, permission, keys: [publicKey] });
    const isStillCurrent = currentAuthSelector(getState())?.actor === auth.actor;
    if (isStillCurrent) dispatch(setAccountCurrentAuthAndUpdateAllAuthsActionCreator(entered));
  };

/**
 * Finds the permission of a key. Only the key of the last log-in is known without asking the chain.
 */
const permissionOf =
  (publicKey: string, auth: AuthRecord): StoreOperation<Promise<string | undefined>> =>
  async (dispatch) => {
    const isKnown = auth.keys?.includes(publicKey) && !auth.selectedWaKey;
    if (isKnown && auth.permission) return auth.permission;
    const accounts = await dispatch(getAccountsForPbKey(publicKey));
    return accounts.find(({ actor }) => actor === auth.actor)?.permission;
  };

/** Reads the passkeys of the current account, without keys that need a service to sign. */
export const getDeviceKeys =
  (): StoreOperation<Promise<WaKeyRecord[]>> =>
  async (_dispatch, getState, { repositories }) => {
    const actor = currentAuthSelector(getState())?.actor;
    if (!actor || repositories.family !== EBlockchains.NORVIX) return [];
    const [chainAccount, credentials] = await Promise.all([
      repositories.account.getAuthInfo(actor),
      repositories.account.fetchCredentials(actor),
    ]);
    const keys = await credentialKeysOf(chainAccount, credentials, []);
    return keys.filter(
      (key) => !isSessionKey(key) && key.fullKey.startsWith('PUB_WA_') && key.credential_id,
    );
  };
